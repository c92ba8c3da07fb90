/*
 * Answers with the portal's pages: the login of another service, certification, goods and a few
 * fixed texts. The login takes two steps that hand on their state in the address: otherLogin()
 * offers two accounts as links with wbtype, rbtype and userid, and otherLoginDone() reads these,
 * binds the account or signs in with it, and sends the app to a thirdlogin address. Bindings lie
 * in the store by user.
 */
#include "platform/Mails.h"
#include "platform/Pages.h"

#include <QRandomGenerator>
#include <QUrl>

namespace platform {

namespace {

// The first entry only fills place 0, since otherService() gives 1 to 3; number 2, for example,
// has type 3.
const int accountTypes[] = {0, 5, 3, 6}; // by the page's number of the other service
const char *const serviceNames[] = {"", "微博", "QQ", "腾讯微博"};

// A missing number counts as 1, and one out of range is pulled in: 7 becomes 3.
int otherService(const Call &call) { return qBound(1, int(call.number("wbtype", 1)), 3); }

// The other service's own login: here a choice of two accounts.
Reply otherLogin(const Call &call)
{
    const int service = otherService(call);
    QString choices = QStringLiteral("<p>选择一个%1账号继续：</p>").arg(serviceNames[service]);
    // The user id goes in last: its percent codes, such as %20, would be taken for place markers
    // by a further arg().
    for (const char *name : {"xiaojiang", "dashan"})
        choices +=
            QStringLiteral(
                "<a class=\"button\" id=\"%1\" "
                "href=\"/phone/ThirdPartyDone?wbtype=%2&amp;rbtype=%3&amp;userid=%4&amp;name=%1\">%1</a>")
                .arg(name)
                .arg(service)
                .arg(call.number("rbtype"))
                .arg(QString::fromLatin1(QUrl::toPercentEncoding(call.text("userid"))));
    return Reply::page(plainPage(QStringLiteral("%1账号登录").arg(serviceNames[service]), choices));
}

// An account of the platform that belongs to the other service's, with a fresh password each time.
QString passwordFor(World &world, const QString &name)
{
    const QString password = QString::number(QRandomGenerator::system()->generate64(), 36);
    // An account that exists gets the new password too, so the one from an earlier login stops
    // working.
    const QString userId = world.accounts.userOf(name);
    if (userId.isEmpty())
        world.accounts.create({{"Name", name}}, password);
    else
        world.accounts.setPassword(userId, password);
    return password;
}

bool isBound(const World &world, const QString &name)
{
    // Looks through everybody's bindings, the asking user's included, so binding the same name
    // twice gives 4.
    const QJsonObject all = world.store.all("bindings");
    for (const QJsonValue bindings : all)
        for (const QJsonValue binding : bindings.toArray())
            if (binding["Account"].toString() == name) return true;
    return false;
}

// Binds the name to the user; 4 when it belongs to somebody already.
int bind(World &world, const QString &userId, const QString &name, int service)
{
    if (world.accounts.account(userId).isEmpty() || isBound(world, name)) return 4;
    QJsonArray bindings = world.store.list("bindings", userId);
    bindings << QJsonObject{
        {"AccountType", accountTypes[service]}, {"ThirdKey", idOf("binding " + name)}, {"Account", name}};
    world.store.put("bindings", userId, bindings);
    return 1;
}

// Hands the outcome to the app by an address that it watches for.
Reply otherLoginDone(const Call &call)
{
    const int service = otherService(call);
    // Anything but "dashan" becomes "xiaojiang", so no text from the address gets into the name.
    // Service 2 with "dashan" gives "third2_dashan".
    const QString name =
        QStringLiteral("third%1_%2").arg(service).arg(call.text("name") == "dashan" ? "dashan" : "xiaojiang");
    const bool isBinding = call.number("rbtype") != 0;
    const int code = isBinding ? bind(call.world, call.text("userid"), name, service) : 1;
    // A refused binding carries no password and a new one the fixed word "bound"; only a login
    // makes a real password.
    const QString password = code == 4   ? QString()
                             : isBinding ? QStringLiteral("bound")
                                         : passwordFor(call.world, name);
    // Success ends in suc=1 and msg=1, a refused binding in suc=0 and msg=4.
    const QString address = QStringLiteral("thirdlogin://result?username=%1&password=%2&suc=%3&msg=%4")
                                .arg(name, password)
                                .arg(code == 1)
                                .arg(code);
    return Reply::page(plainPage("正在返回应用", "<script>location.href = '" + address + "';</script>"));
}

Reply certification(const Call &)
{
    return Reply::page(plainPage("实名认证", R"(<p>认证后可以提现和发布内容。信息只用于核对身份。</p>
<p><input placeholder="姓名"></p><p><input placeholder="证件号码" type="password"></p>
<a class="button" href="/WapPersonalCertification/Wap_Done.htm">提交</a>)"));
}

Reply commodity(const Call &call)
{
    // Only the first 12 characters of the id go into the picture's name.
    const QString picture = call.world.picture("pattern-" + call.text("commodityids").left(12), 640, 420);
    return Reply::page(
        plainPage("澜湾好物", "<img width=\"100%\" src=\"" + picture.toHtmlEscaped() +
                                  "\"><p>手工制作，下单后三天内发出。</p><p><b>68 元</b></p>"));
}

Reply page(const QString &title, const QString &name)
{
    return Reply::page(plainPage(title, pageTemplate(name)));
}

} // namespace

void addPortalPages(Services &services)
{
    addMailPages(services);
    services.onOpen("ThirdPartyJump.html", otherLogin);
    services.onOpen("ThirdPartyDone", otherLoginDone);
    services.onOpen("Wap_Start.htm", certification);
    services.onOpen("Wap_Done.htm", [](const Call &) {
        return Reply::page(plainPage("实名认证", "<p>资料已提交，一个工作日内完成审核。</p>"));
    });
    services.onOpen("commodityview", commodity);
    services.onOpen("guide", [](const Call &) { return page("便民服务", "guide"); });
    services.onOpen("weather", [](const Call &) { return page("澜湾天气", "weather"); });
}

} // namespace platform
