#include "AccountNames.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <kit/text/JsonText.h>
#include <kit/text/RegularExpressions.h>
#include <kit/text/Values.h>
#include <session/FileUtil.h>

using namespace RegularExpressionsUtil;

namespace {

constexpr int longestPhoneNumber = 11;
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
        if (account.isEmpty()) continue;
        const bool isEmail = validateEmail(account);
        const bool isMain = Values::integer(each[u"AccountType"_s]) == mainAccountType;
        Entry &entry = isEmail ? m_email : m_phone;
        if (isMain || (m_localAccountType && isEmail))
            entry = {isEmail ? u"邮箱账号"_s : u"手机账号"_s, account};
        else if (!m_localAccountType)
            entry.value = account;
    }
}

AccountNames::Entry AccountNames::phone() const
{
    return {m_phone.cellText, m_phone.value, validateMobile(m_phone.value) ? m_phone.value : QString()};
}

AccountNames::Entry AccountNames::email() const
{
    return {m_email.cellText, m_email.value, validateEmail(m_email.value) ? m_email.value : QString()};
}

bool AccountNames::canBind(const Entry &entry)
{
    return entry.value.isEmpty() || (entry.value.size() > longestPhoneNumber && !validateEmail(entry.value));
}
