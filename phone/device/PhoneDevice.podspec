Pod::Spec.new do |s|
  s.name = 'PhoneDevice'
  s.version = '1.0.0'
  s.summary = 'Permissions, files and web views of the phone'
  s.license = 'Proprietary'
  s.homepage = 'https://localhost'
  s.author = 'The app'
  s.source = { :path => '.' }
  s.source_files = 'ios/**/*.swift'
  s.ios.deployment_target = '14.0'
  s.swift_version = '5.1'
  s.dependency 'Capacitor'
end
