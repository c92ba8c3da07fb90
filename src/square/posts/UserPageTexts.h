#pragma once

#include <QString>

// What both a user's page and its header say.
namespace UserPageTexts {

inline QString offline() { return u"网络链接出问题了，请您再试试"_s; }
inline QString unanswered() { return u"您的网络不太好哦！"_s; }

} // namespace UserPageTexts
