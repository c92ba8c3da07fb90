/*
 * Runs the conversation screen: loads, pull-downs, push notices and sends each start a request,
 * and the answers change m_chatArr, whose rows the view shows. Every list request carries a mark
 * from m_chatArr.now(), taken when it is made and handed back with the answer. The text in the bar
 * is shared with later visits through m_kept under a key for the user. A send outlives the screen:
 * its answer finds whichever conversation the writer has open by then, and sendAnswered tells the
 * two cases apart by comparing m_kept.
 */
#include "ZVFeedbackViewController.h"

#include "ZVFeedback.h"

#include <QCoreApplication>
#include <QLocale>
#include <core/records/Records.h>
#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>
#include <kit/device/AppState.h>
#include <kit/dialogs/Hud.h>
#include <kit/text/Values.h>
#include <session/ZVMessageEntity.h>

namespace {

RefreshCaptions feedbackCaptions()
{
    return {u"下拉可以刷新..."_s, u"松开即可刷新..."_s, u"载入中..."_s, [](const QDateTime &time) {
                return u"上次刷新: "_s + QLocale::c().toString(time, u"MM/dd/yyyy hh:mm:AP");
            }};
}

// The newest, and no more than were asked for. None when the service has said something else.
std::optional<QList<FeedbackEntry>> entriesIn(const LibraryReply &reply)
{
    // An empty array is a valid answer and gives an empty list; what is no array gives nullopt.
    // The first load treats these differently, a notice does not.
    if (!reply.json().isArray()) return std::nullopt;
    const auto all = recordList<FeedbackEntry>(reply.json());
    // The list runs from oldest to newest, so the surplus is cut at the front: of 23 entries the
    // first 3 go.
    return all.last(qMin(all.size(), ZVFBNetEngine::pageSize));
}

QString keyOf(const QString &userId) { return u"feedback/"_s + userId; }

// Its last words stay long enough to be read; without any it goes at once.
void endSign(Hud *sign, const QString &lastWords)
{
    constexpr int readingTime = 1'000;
    // The sign may be gone before the answer comes, since some can be left by the user.
    if (!sign) return;
    if (lastWords.isEmpty()) return sign->hide();
    sign->setText(lastWords);
    sign->hideAfter(readingTime);
}

} // namespace

ZVFeedbackViewController::ZVFeedbackViewController(const FeedbackParameters &paramDic, const QColor &color)
    : ViewController(u"News/About/FeedbackView.qml"_s), m_paramDic(paramDic),
      m_nav(CustomNav::moreDetailCustomNav(u"意见反馈"_s, this, u"ZVFB_backArrow"_s, [this] { back(); })),
      m_chatArr(this),
      m_refresh({.getNewData = [this] { reloadTableViewDataSource(); }, .lastUpdated = Clock::now}, this),
      m_input(this)
{
    m_nav->setColor(color);
    m_refresh.createHeaderView(feedbackCaptions());
    m_refresh.setEmptyText({});
    connect(&m_input, &ZVMessageInputView::didSendTextAction, this,
            &ZVFeedbackViewController::didSendTextAction);
    takeText();
    AppState::whenResignsActive(this, [this] { keepText(); });
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::pushMessage, this,
                   [this](const Notification &posted) { receiveFeedBackMessage(posted); });
    PresentUser::follow(this, [this] { back(); });
}

void ZVFeedbackViewController::initZVFeedback()
{
    const QPointer sign = Hud::show(
        {.text = u"请稍候，努力加载ing....."_s, .waiting = true, .dimmed = true, .canBeLeft = true}, this);
    // A notice's answer may fill the list while this one is on its way. So isFirst is read on
    // arrival and before replace, and the view is sent to the end only if nothing was there to
    // read.
    const auto take = [this, sign, asked = m_chatArr.now()](const LibraryReply &reply) {
        const auto newest = entriesIn(reply);
        endSign(sign, newest ? QString() : u"初始化意见反馈信息失败"_s);
        m_refresh.finishReloadingData(newest.has_value());
        const bool isFirst = m_chatArr.entries().isEmpty();
        if (newest) m_chatArr.replace(*newest, asked);
        if (isFirst) Q_EMIT endWanted(false);
    };
    ZVFBNetEngine::askForNewest(m_paramDic, this, take);
}

void ZVFeedbackViewController::back()
{
    // Observing ends first, so that no push starts another load on a screen that is leaving.
    NotificationCenter::instance().forget(this);
    Hud::hideAll(this);
    hiddenKeyBoard();
    if (ViewController *host = parentController()) host->removeChild(this, ScreenList::Slide::FromRight);
    // From here on keepText does nothing, so a late call cannot overwrite what the next visit has
    // taken. A send under way holds its own share of the object.
    m_kept.reset(); // the conversation may open again before this screen has slid away
}

void ZVFeedbackViewController::keepText()
{
    if (m_kept) m_kept->keep(keyOf(m_paramDic.userID), m_input.messageInputTextView()->text());
}

void ZVFeedbackViewController::takeText()
{
    // Needs m_kept, so it must not be called after back().
    m_input.messageInputTextView()->setText(m_kept->take(keyOf(m_paramDic.userID)));
}

void ZVFeedbackViewController::hiddenKeyBoard() { m_input.messageInputTextView()->resignFirstResponder(); }

void ZVFeedbackViewController::reloadTableViewDataSource()
{
    if (!parentController()) return; // the screen slides away, and another reader may be there
    if (m_chatArr.entries().isEmpty()) return initZVFeedback(); // the first load may have failed
    // Pulling down asks for what came before the oldest entry shown, and the answer goes in front
    // of it. An unusable answer adds nothing, but the header is still told that loading has ended.
    ZVFBNetEngine::askForOlder(m_paramDic, m_chatArr.entries().first(), this,
                               [this, asked = m_chatArr.now()](const LibraryReply &reply) {
                                   m_chatArr.prepend(entriesIn(reply).value_or(QList<FeedbackEntry>()),
                                                     asked);
                                   m_refresh.finishReloadingData();
                               });
}

void ZVFeedbackViewController::receiveFeedBackMessage(const Notification &posted)
{
    const auto message = posted.userInfo.value(u"message"_s).value<ZVMessageEntity>();
    const QJsonValue notice = message.document();
    const bool isTalk = message.xns != u"XNS_CLIENT_MSG"; // anybody can write such a document there
    if (isTalk || notice[u"Code"].toString() != u"User_Feedback") return;
    reloadAfterNotice(Values::text(notice[u"Id"]), Values::text(notice[u"subDate"]));
}

void ZVFeedbackViewController::reloadAfterNotice(const QString &id, const QString &subDate)
{
    const QString announcement = u"您有一条新的反馈消息....."_s;
    // A second notice replaces the sign of the first. Each answer therefore holds the sign it was
    // sent with, and cannot end a newer one through m_noticeSign.
    if (m_noticeSign) m_noticeSign->hide();
    // No waiting sign: whoever reads or writes here has not asked for anything.
    m_noticeSign = Hud::show({.text = announcement, .dimmed = true}, this);
    ZVFBNetEngine::askAfterNotice(
        m_paramDic, id, subDate, this,
        [this, announcement, sign = m_noticeSign, asked = m_chatArr.now()](const LibraryReply &reply) {
            const auto newest = entriesIn(reply).value_or(QList<FeedbackEntry>());
            endSign(sign, newest.isEmpty() ? u"获取意见反馈信息失败"_s : announcement);
            // An empty answer counts as a failure here, for a notice promises an entry. The list
            // stays as it was.
            if (newest.isEmpty()) return;
            Q_EMIT newestComing();
            m_chatArr.replace(newest, asked);
        });
}

void ZVFeedbackViewController::didSendTextAction(const QString &text)
{
    hiddenKeyBoard();
    // The sign goes up before the text is checked, because sendEnded puts its last words into it,
    // also the request to write something.
    m_sendSign =
        Hud::show({.text = u"请稍候....."_s, .waiting = true, .dimmed = true, .canBeLeft = true}, this);
    if (text.isEmpty()) return sendEnded(u"请填写反馈内容"_s);
    // Kept before sending, so that the text survives if the send fails or the writer leaves.
    keepText();
    // The application waits for the answer, for the writer may leave before it comes.
    const auto answered = [text, kept = m_kept, writer = userID()](const LibraryReply &reply) {
        if (Values::flag(reply.object()[u"IsSuccess"])) kept->drop();
        if (auto *present = ZVFeedback::sharedZVFeedback()->conversationOf(writer))
            present->sendAnswered(text, reply.object(), kept);
    };
    ZVFBNetEngine::submit(m_paramDic, text, qApp, answered);
}

void ZVFeedbackViewController::sendAnswered(const QString &text, const QJsonObject &reply, const Kept &kept)
{
    const bool hasArrived = Values::flag(reply[u"IsSuccess"]);
    const QString message = Values::text(reply[u"Message"]);
    if (hasArrived) {
        // Announced before the rows change, while the view can still tell whether its reader is at
        // the end.
        Q_EMIT newestComing();
        m_chatArr.append(FeedbackEntry::sent(text, message));
    }
    // Another holder means that the text was sent on an earlier visit. Field and sign belong to
    // the present visit then, so a success leaves them alone and a failure only offers the text
    // back.
    if (kept != m_kept) return hasArrived ? void() : takeBack(*kept);
    if (hasArrived) {
        m_input.messageInputTextView()->setText({});
        Q_EMIT endWanted(true);
    }
    // The message joins its parts with "&", and the first is meant for the user: "Thanks&17&..."
    // shows "Thanks".
    sendEnded(hasArrived ? message.section(u'&', 0, 0) : u"提交意见反馈失败"_s);
}

void ZVFeedbackViewController::takeBack(KeptText &unsent)
{
    const GrowingField *field = m_input.messageInputTextView();
    if (!field->text().isEmpty() || !field->composing().isEmpty()) return; // it waits for the next visit
    // The order counts: both holders use the same key, so the unsent one has to let go before
    // takeText asks for the text.
    keepText();
    unsent.release();
    takeText();
}

void ZVFeedbackViewController::sendEnded(const QString &lastWords)
{
    endSign(m_sendSign, lastWords);
    m_input.sendEnded();
}
