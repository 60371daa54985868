#import "AlipayCalls.h"
#import <AlipaySDK/AlipaySDK.h>

@implementation AlipayCalls

+ (void)pay:(NSString *)order scheme:(NSString *)scheme answer:(AlipayAnswer)answer {
  [[AlipaySDK defaultService] payOrder:order fromScheme:scheme callback:answer];
}

+ (void)read:(NSURL *)url answer:(AlipayAnswer)answer {
  [[AlipaySDK defaultService] processOrderWithPaymentResult:url standbyCallback:answer];
}

@end
