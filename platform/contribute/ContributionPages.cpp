/*
 * Takes contributions from signed-in readers and keeps them in the store. A POST to the entry
 * address checks the session and answers with a form that carries the session id along. Submitting
 * that form checks the session again, then the fields, and appends the result to one shared list,
 * which the console command prints. Nothing is remembered between the two requests except what the
 * form sends back.
 */
#include "platform/accounts/Accounts.h"
#include "platform/news/Content.h"
#include "platform/server/Theme.h"

#include <QJsonDocument>

namespace platform {

namespace {

// Together these name a single record: all contributions lie in one list under one key, so saving
// reads the whole list and writes it back.
const QString contributionsTable = u"contributions"_s, allContributions = u"all"_s;

// "" unless the session that the page names is a person's.
QString contributorOf(const Call &call)
{
    const Accounts &accounts = call.the<Accounts>();
    const QString userId = accounts.userOfSession(call.text("sessionId"));
    // An expired session gives an empty id, and a user who is not official is treated the same
    // way, so callers need only one test.
    return !userId.isEmpty() && accounts.isOfficial(userId) ? userId : QString();
}

QString columnChoices(const Call &call)
{
    QString choices;
    // Columns with a "link" fact are not offered. The one whose id equals "fid" is checked
    // beforehand; when none matches, nothing is checked and saveContribution asks for a column.
    for (const Column *column : call.the<Content>().below(Content::root))
        if (!column->facts.contains("link"))
            choices += uR"(<label><input type="radio" name="column" value="%1"%2>%3</label>)"_s.arg(
                column->id, column->id == call.text("fid") ? " checked" : "", column->name().toHtmlEscaped());
    return choices;
}

Reply contributionForm(const Call &call)
{
    if (call.request.method != "POST") return plainPage("我要投稿", "<p>请在应用内打开“我要投稿”。</p>");
    // The address leads to the error page registered at the end of these handlers.
    if (contributorOf(call).isEmpty())
        return Reply::redirect(call.world.address("news", "/error/error.html"));
    QString form = pageTemplate("contribute/form");
    // The session id comes from the request, so it is escaped before it goes into the HTML.
    form.replace("{columns}", columnChoices(call))
        .replace("{session}", call.text("sessionId").toHtmlEscaped());
    return plainPage("我要投稿", form);
}

Reply saveContribution(const Call &call)
{
    const QString userId = contributorOf(call), title = call.text("Title").trimmed();
    const Column *column = call.the<Content>().column(call.text("ColumnId"));
    // The pictures are an array, so they are read from the JSON body itself. A body that is not
    // JSON gives an empty array rather than an error.
    const QJsonArray pictures = QJsonDocument::fromJson(call.request.body)["Pictures"].toArray();
    // The first check that fails decides the message, and nothing is stored before all have
    // passed.
    if (userId.isEmpty()) return refused("登录已过期，请重新登录");
    if (!column) return refused("请选择栏目");
    if (title.isEmpty()) return refused("请填写标题");
    // Text of nothing but blanks counts as missing, yet a single picture is enough without any
    // text.
    if (call.text("Content").trimmed().isEmpty() && pictures.isEmpty())
        return refused("请填写正文或添加图片");
    QJsonArray all = call.world.store.list(contributionsTable, allContributions);
    // Appending keeps the oldest first. The column is stored by name, so the listing needs no
    // lookup and keeps the name that was valid when the contribution was sent.
    all.append(QJsonObject{{"UserId", userId},
                           {"Column", column->name()},
                           {"Title", title},
                           {"Content", call.text("Content")},
                           {"Pictures", pictures},
                           {"SubTime", QDateTime::currentDateTime().toString("yyyy-MM-dd HH:mm")}});
    call.world.store.put(contributionsTable, allContributions, all);
    return done();
}

QString listContributions(const Order &order)
{
    QStringList lines;
    for (const QJsonValue &one : order.world.store.list(contributionsTable, allContributions)) {
        // Line breaks in titles and texts are collapsed by simplified(), so that a contribution
        // stays on one line, with its pictures indented below it.
        lines += u"%1 %2 [%3] %4: %5"_s.arg(one["SubTime"].toString(),
                                            order.the<Accounts>().nameOf(one["UserId"].toString()),
                                            one["Column"].toString(), one["Title"].toString().simplified(),
                                            one["Content"].toString().simplified());
        for (const QJsonValue &picture : one["Pictures"].toArray())
            lines += "  " + picture.toString().simplified();
    }
    return lines.isEmpty() ? u"no contributions yet"_s : lines.join('\n');
}

const Registration contributionPages("contribute", [](Theme &theme) {
    theme.onOpen("news:/MApp/FromApp", contributionForm);
    theme.onOpen("news:/MApp/SaveContribution", saveContribution);
    theme.onOpen("news:/error/error.html", [](const Call &) {
        return plainPage("出错了", "<style>body { text-align: center }</style><p>这个页面暂时无法打开。</p>");
    });
    theme.command("contributions", "what readers have sent in, with their pictures", listContributions);
});

} // namespace

} // namespace platform
