#import <Foundation/Foundation.h>

NS_ASSUME_NONNULL_BEGIN

typedef void (^AlipayAnswer)(NSDictionary *_Nullable result);

/// Calls Alipay's module for the plugin. Swift can't import that module, as it has no module map.
@interface AlipayCalls : NSObject

+ (void)pay:(NSString *)order scheme:(NSString *)scheme answer:(AlipayAnswer)answer;
+ (void)read:(NSURL *)url answer:(AlipayAnswer)answer;

@end

NS_ASSUME_NONNULL_END
