/*
 * Carries out what a reader does with the posts of one screen. The cells report an act with the
 * post as they showed it; praising, deleting, sending and copying look the post up again by its
 * id, so that nothing is done for one the screen no longer has. Requests go to PostService, and
 * their outcome comes back to closures that may run after the screen has gone, so these hold
 * copies of what they need. Between opening the keyboard or the copy label and using it, the post
 * is remembered by its id alone.
 */
#include "PostActions.h"

#include "PostService.h"

#include <QCoreApplication>
#include <core/doors/AccountDoors.h>
#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <core/writing/KeptText.h>
#include <kit/NotificationCenter.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <memory>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>
#include <square/writing/HDEmoticonsKeyboard.h>

namespace {

// User info: "noticeId", the post's id; "parses", its praises.
constexpr NotificationName praiseStateChanged{"HDRefreshPraiseStateNotification"};
constexpr int labelRoom = 30; // points from a label's upper edge to the foot of the screen

void showHint(const QString &message) { Alert::show(u"提示"_s, message, {u"确定"_s}); }

void showRefusal(const PostOutcome &outcome, const PostManner &manner, const QString &before = {})
{
    // A refusal without words takes the manner's own: on the detail page, a deletion refused in
    // that way reads "删除分享操作失败 - 网络错误".
    showHint(before + (outcome.message.isEmpty() ? manner.failure : outcome.message));
}

// The post comes by value, so the change is worked into a copy, and listeners get the whole list
// of praises as it stands afterwards.
void announcePraise(HDNoticeMain post, const PostChange &change)
{
    change.applyTo(post);
    NotificationCenter::instance().post(
        praiseStateChanged, {},
        {{u"noticeId"_s, post.noticeid}, {u"parses"_s, QVariant::fromValue(post.supports)}});
}

} // namespace

// The screen is the QObject parent, so this object goes when the screen does.
PostActions::PostActions(ViewController *screen, PostManner manner, PostWithId postWithId)
    : QObject(screen), PostLinks(screen, std::move(manner)), m_postWithId(std::move(postWithId)),
      m_cells(this, this)
{
    connect(&m_cells, &PostCells::touched, this, &PostActions::hideCopyLabel);
    connect(&m_cells, &PostCells::touched, this, &PostActions::closeKeyboard);
    // What stands in the field is kept when the keyboard closes.
    connect(qApp, &QCoreApplication::aboutToQuit, this, &PostActions::closeKeyboard);
}

void PostActions::showMessage(const QString &text) const
{
    Toasts::showFadingLabel(text, screen(), {labelRoom + int(m_barHeight)});
}

std::function<void(const PostOutcome &)> PostActions::telling(const QString &done, const QString &unanswered,
                                                              const QString &beforeRefusal)
{
    return [self = QPointer(this), manner = manner(), done, unanswered,
            beforeRefusal](const PostOutcome &outcome) {
        // The alert takes no screen, so a refusal is told even when this object has gone. The
        // fading labels lie over the screen and need it.
        if (outcome.kind == PostOutcome::Refused) showRefusal(outcome, manner, beforeRefusal);
        if (self && outcome.kind == PostOutcome::Done) self->showMessage(done);
        if (self && outcome.kind == PostOutcome::Unanswered) self->showMessage(unanswered);
    };
}

// False means that the login was opened and the act has ended: nothing here resumes it after the
// login, so a caller must stop.
bool PostActions::passesLoginGate()
{
    if (!manner().asksLoginAtSending || !HDUserDefault::needsLogin()) return true;
    AccountDoors::open().login(screen()->navigationController());
    return false;
}

void PostActions::userPraise(const HDNoticePraise &praise, const HDNoticeMain &post,
                             const PraiseButton &button)
{
    if (!m_postWithId(post.noticeid) || !passesLoginGate()) return;
    if (!manner().praiseOffline.isEmpty() && !APIRequest::isReachable())
        return showMessage(manner().praiseOffline);
    // Disabled only after the early returns above, because it is the outcome below that enables it
    // again.
    if (manner().disablesPraiseButton) button.setEnabled(false);
    PostService::instance().userPraise(praise, manner(),
                                       [post, button, manner = manner()](const PostOutcome &outcome) {
                                           // After success or silence the button is enabled in
                                           // every manner. After a refusal the detail page's
                                           // manner leaves it as it is.
                                           const bool isRefused = outcome.kind == PostOutcome::Refused;
                                           if (!isRefused || manner.refusalEnablesPraiseButton)
                                               button.setEnabled(true);
                                           if (isRefused) showRefusal(outcome, manner);
                                           if (outcome.kind == PostOutcome::Done && manner.announcesPraise)
                                               announcePraise(post, outcome.change);
                                       });
}

void PostActions::deleteTableViewCellWithRow(const HDNoticeMain &shown)
{
    if (const std::optional<HDNoticeMain> post = m_postWithId(shown.noticeid))
        PostService::instance().deletePost(
            *post, telling(manner().deleted, manner().deletionUnanswered, manner().deletionRefused));
}

void PostActions::popKeyBoard(const HDNoticeMain &post)
{
    // Closing comes first, so that words still in an open field are put by before the text for
    // this post is taken out.
    closeKeyboard();
    m_answeredPostId = post.noticeid;
    const QString key = PostService::keptTextKey(post.noticeid);
    const auto kept = std::make_shared<KeptText>();
    m_keyboard = new HDEmoticonsKeyboard([this](const QString &text) { clickSendButton(text); }, m_barHeight);
    m_keyboard->setText(kept->take(key));
    // The closure holds the key of the post this keyboard was opened for, so unsent words go back
    // to that post even if m_answeredPostId has changed by then.
    connect(m_keyboard, &HDEmoticonsKeyboard::closed, m_keyboard, [kept, key](const QString &unsentText) {
        kept->keep(key, unsentText);
        kept->release();
    });
    screen()->addChild(m_keyboard);
}

void PostActions::clickSendButton(const QString &text)
{
    const std::optional<HDNoticeMain> post = m_postWithId(m_answeredPostId);
    // The typed words are not lost when the login steps in or the post has gone: they are kept
    // under the post's key, where popKeyBoard looks for them.
    if (!passesLoginGate() || !post) return KeptText().keep(PostService::keptTextKey(m_answeredPostId), text);
    if (HDCommonCore::isBlankString(text)) return showHint(manner().blankComment);
    PostService::instance().sendComment(*post, text, manner(), telling({}, manner().commentUnanswered));
}

void PostActions::closeKeyboard()
{
    if (m_keyboard) m_keyboard->hide();
}

void PostActions::copyViewIsShow(const HDNoticeMain &post)
{
    m_copiedPostId = post.noticeid;
    Q_EMIT copyLabelChanged();
}

void PostActions::clickOK()
{
    // Looked up before the label is hidden, because hiding clears m_copiedPostId.
    const std::optional<HDNoticeMain> post = m_postWithId(m_copiedPostId);
    hideCopyLabel();
    if (!post) return;
    const QString text = HDCommonCore::isBlankString(post->content) ? post->data.content : post->content;
    if (HDCommonCore::isBlankString(text)) return;
    OutsideApps::copyText(text);
    Toasts::showFadingLabel(u"复制成功"_s, screen(), {labelRoom, labelRoom});
}

void PostActions::hideCopyLabel()
{
    // The id is cleared and tested in one step, so the signal goes out only when a label was
    // shown, and not at each touch.
    if (!std::exchange(m_copiedPostId, {}).isNull()) Q_EMIT copyLabelChanged();
}

void PostActions::changePopView()
{
    m_cells.closePopUp();
    hideCopyLabel();
}
