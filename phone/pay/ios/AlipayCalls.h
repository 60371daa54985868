#import <Foundation/Foundation.h>

NS_ASSUME_NONNULL_BEGIN

typedef void (^AlipayAnswer)(NSDictionary *_Nullable result);

/// What the plugin needs of the payment module, which Swift can't import: it has no module map.
@interface AlipayCalls : NSObject

+ (void)pay:(NSString *)order scheme:(NSString *)scheme answer:(AlipayAnswer)answer;
+ (void)read:(NSURL *)url answer:(AlipayAnswer)answer;

@end

NS_ASSUME_NONNULL_END
