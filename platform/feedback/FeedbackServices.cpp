/*
 * Keeps feedback as one list for each user and reports as separate records. The app pages through
 * a user's feedback and submits more; a console command answers the newest feedback of all users
 * and notifies its writer. One user has a prepared conversation, worked out from content on demand
 * until a stored list replaces it. Reading goes through feedbacksOf, so the rest of the code need
 * not tell prepared feedback from stored.
 */
#include "platform/accounts/Accounts.h"
#include "platform/news/Content.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"
#include "platform/server/Theme.h"

#include <algorithm>

namespace platform {

namespace {

// Read from content at the first call and kept until the program ends, so the returned reference
// stays valid and later edits of the content are not seen.
const QJsonObject &readyConversation()
{
    static const QJsonObject ready = contentFile("feedback/conversation").toObject();
    return ready;
}

QString readyWriter(const World &world)
{
    return world.the<Accounts>().userOf(readyConversation()["login"].toString());
}

// SubmitDate is written by dateText because momentOf reads it back with dateNumber. The empty
// reply list is what withAnswer appends to.
QJsonObject feedbackRecord(const QString &id, const QString &text, const QDateTime &moment)
{
    return {{"FeedbackId", id},
            {"FeedbackContent", text},
            {"SubmitDate", dateText(moment)},
            {"ReplyInfoList", QJsonArray()}};
}

// Works on its own copy, so the caller has to use the returned object; the one passed in stays as
// it was.
QJsonObject withAnswer(QJsonObject feedback, const QString &text, const QDateTime &moment)
{
    feedback["ReplyInfoList"] = feedback["ReplyInfoList"].toArray()
                                << QJsonObject{{"Content", text}, {"SubTime", dateText(moment)}};
    return feedback;
}

// Builds the conversation anew at each call. The ids depend only on the position in the content,
// because feedbackPage must find the same id again in a later request.
QJsonArray readyFeedbacks(const World &world)
{
    constexpr int hour = 3600;
    QJsonArray all;
    for (const QJsonValue ready : readyConversation()["feedbacks"].toArray()) {
        const int place = int(all.size());
        // "days" counts backwards: 3 means three days before the content's beginning.
        const QDate day = world.the<Content>().beginning().date().addDays(-ready["days"].toInt());
        QDateTime moment = QDateTime(day, {8, 0}).addSecs(spread(place, 10 * hour));
        QJsonObject feedback =
            feedbackRecord(idOf(u"feedback %1"_s.arg(place)), ready["text"].toString(), moment);
        for (const QJsonValue answer : ready["answers"].toArray()) {
            // The moment carries over from answer to answer, so each is timed from the one before
            // it and not from the feedback. The fixed part of the gap is 900 seconds.
            moment = moment.addSecs(hour / 4 + spread(place + 1, hour));
            feedback = withAnswer(feedback, answer.toString(), moment);
        }
        all << feedback;
    }
    return all;
}

// The oldest first.
QJsonArray feedbacksOf(const World &world, const QString &userId)
{
    const QJsonArray kept = world.store.list("feedback", userId);
    // The prepared conversation stands in only while nothing is stored for its writer. Callers
    // that change the list store it whole, prepared entries included, and from then on the stored
    // list counts.
    return kept.isEmpty() && userId == readyWriter(world) ? readyFeedbacks(world) : kept;
}

QDateTime momentOf(const QJsonValue &feedback)
{
    return QDateTime::fromMSecsSinceEpoch(dateNumber(feedback["SubmitDate"].toString()));
}

QString feedbackTime(const QDateTime &moment) { return moment.toString("yyyy/MM/dd HH:mm:ss"); }

// Goes by the id alone: the date that the app sends may be shifted by its zone.
Reply feedbackPage(const Call &call)
{
    const QJsonArray all = feedbacksOf(call.world, call.userId);
    qsizetype end = all.size();
    // Type "1" asks for what is older than the given feedback, so the page ends just before it;
    // otherwise it ends with the newest. An id that is not found gives an empty page.
    if (call.text("Type") == "1") {
        const auto first = std::find_if(all.begin(), all.end(), [&](const QJsonValue &feedback) {
            return feedback["FeedbackId"] == call.text("FeedbackId");
        });
        end = first == all.end() ? 0 : first - all.begin();
    }
    QJsonArray page;
    // With 50 entries and a size of 20, the first page holds places 30 to 49; asking again with
    // the id at place 30 gives 10 to 29. The bound keeps the start from falling below 0 when fewer
    // entries are left than asked for.
    for (qsizetype place = end - qBound(0, call.number("Size", 20), end); place < end; ++place)
        page << all[place];
    return page;
}

Reply keepFeedback(const Call &call)
{
    if (!call.the<Accounts>().isOfficial(call.userId)) return refused("请先登录");
    if (call.text("Description").isEmpty()) return refused("请填写反馈内容");
    const QString id = newId();
    // One moment serves both the record and the answer, so the two show the same time.
    const QDateTime now = QDateTime::currentDateTime();
    call.world.store.put("feedback", call.userId,
                         feedbacksOf(call.world, call.userId)
                             << feedbackRecord(id, call.text("Description"), now));
    // The message has three parts separated by "&": the thanks, the new id and the time.
    return QJsonObject{{"IsSuccess", true}, {"Message", u"感谢您的反馈&%1&%2"_s.arg(id, feedbackTime(now))}};
}

// Needs no account. The user id of the call comes first, and the one in the request's text is used
// only when that is empty.
Reply keepReport(const Call &call)
{
    call.world.store.put("reports", newId(),
                         QJsonObject{{"NewsId", call.text("NewsId")},
                                     {"UserId", call.userId.isEmpty() ? call.text("userId") : call.userId},
                                     {"Description", call.text("Description")},
                                     {"Date", QDateTime::currentDateTime().toString(Qt::ISODate)}});
    return QJsonObject{{"IsSuccess", 1}, {"Message", "举报成功"}};
}

QString lastWriter(const World &world)
{
    // Adding the prepared writer keeps the list from being empty, which max does not allow. That
    // writer may then appear twice, which does not change the result.
    const QStringList writers = world.store.all("feedback").keys() << readyWriter(world);
    return std::ranges::max(writers, {}, [&](const QString &userId) {
        const QJsonArray all = feedbacksOf(world, userId);
        // The last entry is the newest because lists are kept oldest first. A user without
        // feedback counts as 0 and so loses to anyone who wrote after 1970.
        return all.isEmpty() ? 0 : momentOf(all.last()).toMSecsSinceEpoch();
    });
}

QString pushFeedback(const Order &order)
{
    const QString writer = lastWriter(order.world);
    QJsonArray all = feedbacksOf(order.world, writer);
    const QJsonObject answered =
        withAnswer(all.last().toObject(), order.text(), QDateTime::currentDateTime());
    all.replace(all.size() - 1, answered);
    // Stored before the push, so that an app which reacts to the notice at once finds the answer.
    // When storing fails, no notice goes out.
    if (!order.world.store.put("feedback", writer, all)) return "refused: the answer cannot be kept";
    // The date in the notice is when the feedback was submitted, not when it was answered.
    const QJsonObject notice{{"Code", "User_Feedback"},
                             {"Id", answered["FeedbackId"]},
                             {"subDate", feedbackTime(momentOf(answered))}};
    order.world.push.send(platformMessage("BUSI_MSG", wrappedObject(notice)), writer.toUtf8());
    return "answered " + order.the<Accounts>().nameOf(writer);
}

const Registration feedbackServices("feedback", [](Theme &theme) {
    theme.on("GetFeedbackWithReplyInfo", feedbackPage);
    theme.on("SubmitAppFeekback", [](const Call &call) {
        // Only an explicit 0 is feedback; a missing type defaults to 1 and is kept as a report.
        return call.number("OpinionInfoType", 1) == 0 ? keepFeedback(call) : keepReport(call);
    });
    theme.command("push feedback TEXT", "answers the newest feedback, and tells its writer", pushFeedback);
});

} // namespace

} // namespace platform
