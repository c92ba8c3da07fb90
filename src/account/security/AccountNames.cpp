#include "AccountNames.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <kit/text/JsonText.h>
#include <kit/text/RegularExpressions.h>
#include <kit/text/Values.h>
#include <session/FileUtil.h>

using namespace RegularExpressionsUtil;

namespace {

constexpr int mainAccountType = 0;

} // namespace

AccountNames::AccountNames(const QString &loginName)
    : m_localAccountType(!validateMobile(loginName) && !validateEmail(loginName))
{
    if (!m_localAccountType) (validateMobile(loginName) ? m_phone : m_email).value = loginName;
}

LoginLibraryCall AccountNames::call()
{
    const QString body = JsonText().add(u"userId"_s, FileUtil::getUserInfo("LOGINUSERID")).text();
    return {.key = u"GetUserAccountNewURL"_s, .body = body, .withCredential = true};
}

// Objects with "AccountType" and "Account".
void AccountNames::apply(const LoginLibraryReply &reply)
{
    if (reply.status != 200) return;
    const QJsonArray accounts = QJsonDocument::fromJson(reply.text.toUtf8()).array();
    for (const QJsonValue &each : accounts) {
        const QString account = Values::text(each[u"Account"_s]);
        const bool isEmail = validateEmail(account);
        if (!isEmail && !validateMobile(account)) continue;
        const bool isMain = Values::integer(each[u"AccountType"_s]) == mainAccountType;
        Entry &entry = isEmail ? m_email : m_phone;
        if (isMain || (m_localAccountType && isEmail))
            entry = {isEmail ? u"邮箱账号"_s : u"手机账号"_s, account};
        else if (!m_localAccountType)
            entry.value = account;
    }
}
