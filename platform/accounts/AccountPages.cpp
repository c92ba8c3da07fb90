#include "platform/accounts/Accounts.h"
#include "platform/server/Theme.h"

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

// Somebody whom the app has led to the portal.
struct Visit
{
    int service = 1;
    bool isBinding = false;
    QString userId; // who binds: the session says so, never the address
};

// By their tickets, each good for one choice. A page from outside knows none.
struct Visits
{
    QHash<QString, Visit> open;
};

// The other service's own login: here a choice of its accounts.
Reply otherLogin(const Call &call)
{
    const Visit visit{qBound(1, int(call.number("wbtype", 1)), int(std::size(otherServices))),
                      call.number("rbtype") != 0, call.userId};
    const QString ticket = newId();
    call.the<Visits>().open[ticket] = visit;
    QString choices = visit.isBinding ? "<p>选择要绑定的账号：</p>" : "<p>选择要登录的账号：</p>";
    for (const QString &person : people)
        choices += uR"(<a class="button" id="%1" href="ThirdPartyDone?ticket=%2&amp;name=%1">%1</a>)"_s.arg(
            person, ticket);
    return plainPage(u"%1授权"_s.arg(otherServices[visit.service - 1].name),
                     choices + "<small>应用只会得到您的账号名称，不会得到您在这项服务的密码。</small>");
}

Outcome bind(Accounts &accounts, const Visit &visit, const QString &name)
{
    const QString owner = accounts.userOf(name);
    if (!accounts.isOfficial(visit.userId)) return Failed;
    if (owner.isEmpty()) accounts.bind(visit.userId, name, otherServices[visit.service - 1].accountType);
    return owner.isEmpty() || owner == visit.userId ? Succeeded : BoundElsewhere;
}

QString randomPassword() { return QString::number(QRandomGenerator::system()->generate64(), 36); }

// A name that nobody has bound gets an account of its own.
Outcome admit(Accounts &accounts, const Visit &visit, const QString &name)
{
    if (accounts.userOf(name).isEmpty())
        accounts.bind(accounts.create({}, randomPassword()), name,
                      otherServices[visit.service - 1].accountType);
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
    Accounts &accounts = call.the<Accounts>();
    QHash<QString, Visit> &visits = call.the<Visits>().open;
    const bool isExpected = visits.contains(call.text("ticket")) && people.contains(call.text("name"));
    const Visit visit = visits.take(call.text("ticket"));
    const QString name = u"third%1_%2"_s.arg(visit.service).arg(call.text("name"));
    const Outcome outcome = !isExpected       ? Failed
                            : visit.isBinding ? bind(accounts, visit, name)
                                              : admit(accounts, visit, name);
    const QString password = outcome == Succeeded ? newPasswordFor(accounts, name) : QString();
    const QString address = u"thirdlogin://result?username=%1&password=%2&suc=%3&msg=%4"_s
                                .arg(isExpected ? name : QString(), password)
                                .arg(int(outcome == Succeeded))
                                .arg(outcome);
    Reply page = plainPage("正在返回应用", "<script>location.href = '" + address + "';</script>");
    page.headers = {{"Cache-Control", "no-store"}}; // it holds a password
    return page;
}

const Registration accountPages("accounts", [](Theme &theme) {
    theme.onOpen("ThirdPartyJump.html", otherLogin);
    theme.onOpen("ThirdPartyDone", otherLoginDone);
});

} // namespace

} // namespace platform
