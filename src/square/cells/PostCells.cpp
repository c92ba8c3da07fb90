/*
 * Takes the taps of all cells of a list and turns them into calls on the delegate, while keeping
 * the one open pop-up and the choice made in it. togglePopUp opens it, a click on one of its
 * buttons records a choice through choose(), and finishChoice closes it. A choice exists only
 * while a pop-up is open, since closePopUp clears both. The cells learn of changes through
 * popUpChanged and outdated.
 */
#include "PostCells.h"

#include "layout/PostTexts.h"

#include <QJSEngine>
#include <core/state/Notifications.h>
#include <kit/dialogs/Alert.h>
#include <session/SessionNames.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>
#include <square/text/SquareText.h>

namespace {

// Asks for a praise, or for the end of the reader's own.
HDNoticePraise praiseRequest(const PostRow &row)
{
    const HDNoticePraise *given = row.readersPraise();
    HDNoticePraise praise;
    praise.noticeid = row.post.noticeid;
    praise.userinfo = HDUserDefault::user();
    praise.userid = praise.userinfo.userId;
    if (row.variant == PostRow::Variant::Timeline) praise.userinfo.headerIcon.clear();
    praise.cometUserId = row.post.userid;
    // Ending a praise needs the id of the one given; a new praise gets a fresh id. issupport says
    // which of the two it is: "1" when the reader had already praised the post.
    praise.praiseid = given ? given->praiseid : HDCommonCore::GUID();
    praise.issupport = given ? u"1"_s : u"0"_s;
    praise.issuccess = u"0"_s;
    return praise;
}

} // namespace

PostCells::PostCells(HDMicroShareTableViewCelldelegate *delegate, HDAdvHotTableViewCellDelegate *hotDelegate,
                     QObject *parent)
    : QObject(parent), m_delegate(delegate), m_hotDelegate(hotDelegate)
{
    // Keeps the QML engine from ever collecting this object, which C++ owns.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    // Later: the square's user hears of the change in the same way.
    const auto soon = [this](const Notification &) {
        // With this as the context, a call still waiting when the object is destroyed is dropped.
        QMetaObject::invokeMethod(this, &PostCells::layOutAnew, Qt::QueuedConnection);
    };
    for (const NotificationName name :
         {Notifications::loginIn, Notifications::loginOut, Notifications::refreshUserInformation})
        NotificationCenter::instance().observe(name, this, soon);
}

void PostCells::layOutAnew() { Q_EMIT outdated(); }

void PostCells::rowWasBuilt(const PostRow &row)
{
    // A rebuilt row starts afresh: its praise button works again and its pop-up is closed.
    m_disabledPraise.remove(row.postId());
    if (isOpen(row)) closePopUp();
}

void PostCells::touch()
{
    closePopUp();
    Q_EMIT touched();
}

void PostCells::tap(const PostRow &row, const PostPiece &piece)
{
    using enum PostPiece::Tap;
    const HDNoticeMain &post = row.post;
    // The delegate is told the row before the call that acts on it.
    if (piece.tap == Detail || piece.tap == MoreComments) m_delegate->getCellRow(post);
    switch (piece.tap) {
    case Nowhere:
        return;
    case Author:
        return m_delegate->pushToParticularsViewController(post);
    case Detail:
        return m_delegate->popDetail(post);
    case Photo:
        return m_delegate->pushToSeePhotoViewController(piece.index, post);
    case Link:
        return openLink(post);
    case SourceApp:
        return m_delegate->appSourcesClick(post);
    case Delete:
        return askToDelete(post);
    case PraiserName:
        return m_delegate->pushtoUserShare(post.supports.value(piece.index));
    case PraiserIcon:
        return m_delegate->supportIconClick(post.supports.value(piece.index));
    case Commenter:
        return m_delegate->pushtoUserFromComment(post.comments.value(piece.index));
    case MoreComments:
        return m_delegate->moreComment(post);
    case HotEntry:
        if (m_hotDelegate)
            m_hotDelegate->HDAdvHotTableViewCellDelegateAction(row.post.hotDatas.value(piece.index));
    }
}

void PostCells::openLink(const HDNoticeMain &post)
{
    const QString address = PostTexts::linkAddress(post);
    if (!address.isEmpty()) m_delegate->pushToNewsViewController(address, post);
}

void PostCells::askToDelete(const HDNoticeMain &post)
{
    // The post is captured by value, so the answer concerns the post that was asked about,
    // whatever its row shows by then. Buttons count from 0, which is 取消.
    Alert::show(u"提示"_s, u"确定要删除吗？"_s, {u"取消"_s, u"确定"_s}, this, [this, post](int button) {
        if (button != 0) m_delegate->deleteTableViewCellWithRow(post);
    });
}

// A commenter's name is a tap on the line.
void PostCells::follow(const PostRow &row, const PostPiece &piece, const RichLink &link)
{
    if (link.kind == RichLink::Name) return tap(row, piece);
    // The first handler holds row by reference and is good only until this method returns.
    SquareText::followLink(
        link, {[&](const QString &address) { m_delegate->pushToNewsViewController(address, row.post); },
               [this](const QString &number) { m_delegate->makeCall(number); }});
}

void PostCells::askToCopy(const PostRow &row)
{
    m_delegate->getCellRow(row.post);
    m_delegate->copyViewIsShow(row.post);
}

void PostCells::togglePopUp(const PostRow &row)
{
    // Read before touch(), which closes whatever is open. On the open post this gives false, so it
    // just closes; on another post the old pop-up closes and this one opens.
    const bool opens = !isOpen(row);
    touch();
    if (opens) m_open = row;
    Q_EMIT popUpChanged();
    m_delegate->popViewIsShow(row.post, opens);
}

void PostCells::closePopUp()
{
    m_choice = NoChoice;
    // Signals only if one was open, so calling this on every touch costs the cells nothing.
    if (std::exchange(m_open, std::nullopt)) Q_EMIT popUpChanged();
}

void PostCells::setPraiseEnabled(const QString &postId, bool enabled)
{
    if (enabled)
        m_disabledPraise.remove(postId);
    else
        m_disabledPraise.insert(postId);
    // canPraise is announced by this signal too, so an open pop-up updates its button.
    Q_EMIT popUpChanged();
}

bool PostCells::choose(Choice choice)
{
    // The first choice stands until the pop-up closes, so a second click cannot send another
    // praise.
    if (!m_open || m_choice != NoChoice) return false;
    // A timeline skips the login check. Elsewhere a reader who must log in is sent to do so, and
    // the pop-up stays open without a choice.
    if (m_open->variant != PostRow::Variant::Timeline && HDUserDefault::needsLogin()) {
        m_delegate->isLoginWithController();
        return false;
    }
    m_choice = choice;
    Q_EMIT popUpChanged();
    return true;
}

void PostCells::clickLeftbtn()
{
    // canPraise comes first, so a disabled button does not lead to the login.
    if (!canPraise() || !choose(Praise)) return;
    // A copy, because the delegate may close the pop-up during the call, which empties m_open.
    const PostRow row = *m_open;
    m_delegate->userPraise(praiseRequest(row), row.post, {this, row.postId()});
}

void PostCells::clickRightbtn() { choose(Comment); }

// The keyboard is asked for only now.
void PostCells::finishChoice()
{
    // Taken before closePopUp clears the choice and the row. A praise was already sent at its
    // click, so only a comment is left to act on; if the pop-up is closed in another way, the
    // keyboard is not asked for.
    const std::optional<PostRow> answered = m_choice == Comment ? m_open : std::nullopt;
    closePopUp();
    if (answered) m_delegate->popKeyBoard(answered->post);
}
