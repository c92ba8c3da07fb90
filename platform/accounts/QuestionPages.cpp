/*
 * Lets a logged-in customer set security questions, answer them later and then choose a new trade
 * password. onPage puts the customer check in front of each of the three page functions, which
 * then work with a verified user id. Right answers make askQuestions issue a ticket under the key
 * "recovery " plus the user id and redirect to setPassword, which demands it both for showing its
 * form and for accepting it. A finished step redirects to an address in the same folder, and the
 * last of these are the ones at which the app closes its screen.
 */
#include "platform/accounts/Accounts.h"
#include "platform/accounts/Codes.h"
#include "platform/accounts/SecurityQuestions.h"
#include "platform/server/Theme.h"

#include <QCryptographicHash>
#include <QRegularExpression>

namespace platform {

namespace {

constexpr int ticketDigits = 20;
const QString folder = "wyr:/PasswordProtect/";

// The forms have no address of their own: they go to the one under which the page was opened, with the
// identity in its query. A double click sends them once.
QString form(const QString &fields, const QString &button)
{
    return "<form method=\"post\" onsubmit=\"send.disabled = true; "
           "setTimeout(() => send.disabled = false, 2000)\">" +
           fields + "<button class=\"button main\" id=\"send\">" + button + "</button></form>";
}

// The label is escaped because it goes into the HTML as text; name and type go in as they are, so
// they have to be literals or generated names. Passing all three to one arg call fills them in a
// single pass, so a "%2" inside a question stays as it is.
QString field(const QString &name, const QString &label, const QString &type = "text")
{
    return u"<label>%1<input id=\"%2\" name=\"%2\" type=\"%3\" maxlength=\"40\" autocomplete=\"off\"></label>"_s
        .arg(label.toHtmlEscaped(), name, type);
}

// Numbers the fields answer0, answer1 and so on, the names under which answersIn looks for them.
QString fieldsFor(const QStringList &questions)
{
    QString fields;
    for (qsizetype number = 0; number < questions.size(); ++number)
        fields += field("answer" + QString::number(number), questions[number]);
    return fields;
}

// Gives exactly count entries in the order of the questions. The size of the growing list is the
// number of the next field: for a count of 3 it reads answer0, answer1 and answer2.
QStringList answersIn(const Call &call, qsizetype count)
{
    QStringList answers;
    while (answers.size() < count)
        answers << call.text("answer" + QByteArray::number(answers.size())).trimmed();
    return answers;
}

bool isSent(const Call &call) { return call.request.method == "POST"; }

// Status 303 makes the browser fetch the target with GET, so reloading the next page does not send
// the form again. The targets are relative and resolve within the folder of the current page.
Reply away(const QString &target)
{
    Reply reply(303, {}, "text/plain");
    reply.headers = {{"Location", target.toLatin1()}};
    return reply;
}

// The page's customer, by session and token; "" for anybody else.
QString customer(const Call &call)
{
    const QString userId = call.the<Accounts>().userOfSession(call.text("sessionId"));
    // The user id in the address must also be that of the session's owner, so a valid session
    // opens its own account's page and no other.
    const bool isKnown = call.text("token") == contentFile("accounts/questions")["token"].toString() &&
                         call.text("userId") == userId;
    return isKnown && call.the<Accounts>().isOfficial(userId) ? userId : QString();
}

// What was answered once stays: else whoever holds the phone could choose the way to a new password.
Reply setQuestions(const Call &call, const QString &userId)
{
    const QString title = "设置密保问题";
    if (!call.the<SecurityQuestions>().of(userId).isEmpty())
        return plainPage(title, "<p>您已经设置过密保问题。</p><a class=\"button\" id=\"done\" "
                                "href=\"MyOrderList\">返回</a>");
    const QStringList questions = contentFile("accounts/questions")["questions"].toVariant().toStringList();
    const QStringList answers = answersIn(call, questions.size());
    // One missing answer refuses the whole form. Answers arrive trimmed, so one made of blanks
    // counts as missing too.
    if (isSent(call) && !answers.contains("")) {
        call.the<SecurityQuestions>().set(userId, questions, answers);
        return away("MyOrderList");
    }
    const QString words =
        isSent(call) ? "请回答所有的问题。" : "忘记交易密码时，回答这些问题就可以重新设置。";
    return plainPage(title, "<p>" + words + "</p>" + form(fieldsFor(questions), "保存"));
}

Reply askQuestions(const Call &call, const QString &userId)
{
    const QStringList questions = call.the<SecurityQuestions>().of(userId);
    const QStringList answers = answersIn(call, questions.size());
    // The query is passed on whole because the next page checks the same session, token and user
    // id again; the ticket is added as one more parameter. With no questions stored, areAnswered
    // is false and no ticket is given.
    if (isSent(call) && call.the<SecurityQuestions>().areAnswered(userId, answers))
        return away("SetPassword?" + QString::fromLatin1(call.request.query) +
                    "&ticket=" + call.the<Codes>().give("recovery " + userId, ticketDigits));
    const QString words = questions.isEmpty() ? "您还没有设置密保问题。"
                          : isSent(call)      ? "答案不正确，请重新输入。"
                                              : "回答正确后可以设置新的交易密码。";
    return plainPage("回答密保问题", "<p>" + words + "</p>" +
                                         (questions.isEmpty() ? "" : form(fieldsFor(questions), "下一步")) +
                                         "<a id=\"forgotten\" href=\"Information\">忘记答案了？</a>");
}

Reply setPassword(const Call &call, const QString &userId)
{
    static const QRegularExpression pattern("^[a-zA-Z0-9]{6,16}$");
    const QString title = "设置交易密码", key = "recovery " + userId, password = call.text("password");
    // Comes before everything else, for the first display as well as for the sent form. The form
    // posts to its own address, so the ticket in the query arrives both times, and the check alone
    // must not use it up.
    if (!call.the<Codes>().isRight(key, call.text("ticket")))
        return plainPage(title, "<p>页面已过期，请重新回答密保问题。</p>");
    const bool isValid = pattern.match(password).hasMatch(), isRepeated = password == call.text("repeated");
    if (isSent(call) && isValid && isRepeated) {
        // The ticket goes only once the new password is accepted, so a mistyped repetition can be
        // corrected without answering the questions again.
        call.the<Codes>().useUp(key);
        // What setPassword receives is the MD5 digest as 32 lower-case hexadecimal digits, not the
        // typed word.
        const QByteArray digest = QCryptographicHash::hash(password.toUtf8(), QCryptographicHash::Md5);
        call.the<Accounts>().setPassword(userId, QString::fromLatin1(digest.toHex()), "TradePassword");
        return away("PayByGold");
    }
    // A sent, valid password gets this far only if the repetition differs: "abc123" with "abc124"
    // shows the mismatch. The first display and a word like "abc", which is too short, both show
    // the rule.
    const QString words =
        isSent(call) && isValid ? "两次输入的密码不一致。" : "6-16位字母或数字，区分大小写。";
    return plainPage(title, "<p>" + words + "</p>" +
                                form(field("password", "新交易密码", "password") +
                                         field("repeated", "再次输入", "password"),
                                     "确定"));
}

// The handler keeps the function pointer by value, as it runs long after this call has returned.
void onPage(Theme &theme, const QString &name, Reply (*page)(const Call &, const QString &userId))
{
    theme.onOpen(folder + name, [page](const Call &call) {
        const QString userId = customer(call);
        Reply reply = userId.isEmpty() ? plainPage("密码保护", "<p>请登录后从应用打开这个页面。</p>")
                                       : page(call, userId);
        // Added to refusals and redirects as well, since what a page shows depends on the session
        // and on what has been answered so far.
        reply.headers.emplaceBack("Cache-Control", "no-store");
        return reply;
    });
}

const Registration questionPages("accounts", [](Theme &theme) {
    onPage(theme, "Index", setQuestions);
    onPage(theme, "GetPassQuestion", askQuestions);
    onPage(theme, "SetPassword", setPassword);
    // The app closes its screen when a page leads here.
    for (const char *end : {"MyOrderList", "PayByGold", "Information"})
        theme.onOpen(folder + end, [](const Call &) { return plainPage("密码保护", "<p>请回到应用。</p>"); });
});

} // namespace

} // namespace platform
