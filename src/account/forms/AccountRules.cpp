#include "AccountRules.h"

#include <kit/text/RegularExpressions.h>

namespace {

QString fault(const QString &text, const char *whenEmpty, bool isValid, const char *whenInvalid)
{
    if (text.isEmpty()) return QString::fromUtf8(whenEmpty);
    return isValid ? QString() : QString::fromUtf8(whenInvalid);
}

} // namespace

namespace AccountRules {

using namespace RegularExpressionsUtil;

QString phoneFault(const QString &phone)
{
    return fault(phone, "请输入手机号", validateMobile(phone), "您输入的手机号有误");
}

QString pictureCodeFault(const QString &code) { return fault(code, "请输入图形验证码", true, ""); }

QString messageCodeFault(const QString &code)
{
    return fault(code, "请输入短信验证码", validateAutoCode(code), "用户验证码不正确");
}

QString passwordFault(const QString &password)
{
    return fault(password, "请输入密码", validatePassword(password),
                 "密码请输入6-16位英文字母或数字，区分大小写");
}

QString emailFault(const QString &email)
{
    return fault(email, "请输入邮箱帐号", validateEmail(email), "您输入的邮箱格式有误");
}

} // namespace AccountRules
