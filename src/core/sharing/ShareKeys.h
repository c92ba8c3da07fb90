#pragma once

// The keys by which WeChat and Weibo know this app. That of QQ is given before each share.
namespace ShareKeys {

// From the URL schemes of the Info.plist; none when there are fewer than three.
void registerAll();

} // namespace ShareKeys
