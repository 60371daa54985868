Pod::Spec.new do |s|
  s.name = 'PhonePay'
  s.version = '1.0.0'
  s.summary = 'Alipay payments for the app'
  s.license = 'Proprietary'
  s.homepage = 'https://localhost'
  s.author = 'The app'
  s.source = { :path => '.' }
  s.source_files = 'ios/**/*.{h,m,swift}'
  # Alipay's module is a static library, and a dynamic framework can't depend on one.
  s.static_framework = true
  s.ios.deployment_target = '14.0'
  s.swift_version = '5.1'
  s.dependency 'Capacitor'
  s.dependency 'AlipaySDK-iOS'
end
