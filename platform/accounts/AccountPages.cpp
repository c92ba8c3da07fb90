#include "platform/accounts/Accounts.h"
#include "platform/accounts/Mails.h"

#include <QRandomGenerator>

namespace platform {

namespace {

struct OtherService
{
    const char *name;
    int accountType;
};

// In the order of their numbers in the page's address, which begin with 1.
constexpr OtherService otherServices[] = {{"新浪微博", 5}, {"腾讯QQ", 3}, {"腾讯微博", 6}};
// The people who have an account with each of them.
const QStringList people{"xiaojiang", "dashan"};

enum Outcome { Failed = 0, Succeeded = 1, BoundElsewhere = 4 };

int serviceNumber(const Call &call)
{
    return qBound(1, int(call.number("wbtype", 1)), int(std::size(otherServices)));
}

const OtherService &serviceOf(const Call &call) { return otherServices[serviceNumber(call) - 1]; }

bool isBinding(const Call &call) { return call.number("rbtype") != 0; }

// The other service's own login: here a choice of its accounts.
Reply otherLogin(const Call &call)
{
    const QString query = QString::fromUtf8(call.request.query).toHtmlEscaped();
    QString choices = isBinding(call) ? "<p>选择要绑定的账号：</p>" : "<p>选择要登录的账号：</p>";
    for (const QString &person : people)
        choices +=
            uR"(<a class="button" id="%1" href="ThirdPartyDone?%2&amp;name=%1">%1</a>)"_s.arg(person, query);
    return formPage(u"%1授权"_s.arg(serviceOf(call).name),
                    choices + "<small>应用只会得到您的账号名称，不会得到您在这项服务的密码。</small>");
}

Outcome bind(const Call &call, const QString &name)
{
    Accounts &accounts = call.the<Accounts>();
    const QString userId = call.text("userid"), owner = accounts.userOf(name);
    if (!accounts.isOfficial(userId)) return Failed;
    if (owner.isEmpty()) accounts.bind(userId, name, serviceOf(call).accountType);
    return owner.isEmpty() || owner == userId ? Succeeded : BoundElsewhere;
}

QString randomPassword() { return QString::number(QRandomGenerator::system()->generate64(), 36); }

// A name that nobody has bound gets an account of its own.
Outcome admit(const Call &call, const QString &name)
{
    Accounts &accounts = call.the<Accounts>();
    if (accounts.userOf(name).isEmpty())
        accounts.bind(accounts.create({}, randomPassword()), name, serviceOf(call).accountType);
    return Succeeded;
}

QString newPasswordFor(Accounts &accounts, const QString &name)
{
    const QString password = randomPassword();
    accounts.setPassword(accounts.userOf(name), password, Accounts::passwordMemberOf(name));
    return password;
}

// Hands the outcome to the app by an address that it watches for.
Reply otherLoginDone(const Call &call)
{
    const QString person = people.contains(call.text("name")) ? call.text("name") : people.first();
    const QString name = u"third%1_%2"_s.arg(serviceNumber(call)).arg(person);
    const Outcome outcome = isBinding(call) ? bind(call, name) : admit(call, name);
    const QString password = outcome == Succeeded ? newPasswordFor(call.the<Accounts>(), name) : QString();
    const QString address = u"thirdlogin://result?username=%1&password=%2&suc=%3&msg=%4"_s.arg(name, password)
                                .arg(int(outcome == Succeeded))
                                .arg(outcome);
    Reply page = formPage("正在返回应用", "<script>location.href = '" + address + "';</script>");
    page.headers = {{"Cache-Control", "no-store"}}; // it holds a password
    return page;
}

const Registration accountPages("accounts", [](Theme &theme) {
    theme.onOpen("ThirdPartyJump.html", otherLogin);
    theme.onOpen("ThirdPartyDone", otherLoginDone);
});

} // namespace

} // namespace platform
