/*
 * Asks for the tasks once and lays them out as tiles, with one more at the end that stands for no
 * task. The tasks come from the service and the marks from the host, in either order, so both end
 * in addview(), which does nothing until there are tasks. Taps go out through m_delegate, and each
 * one reports the marks that are left.
 */
#include "EarnGoldScrollView.h"

#include "../GMFileUtil.h"
#include "../PhoneBinding.h"
#include "TaskPictures.h"

#include <QFile>
#include <core/records/Records.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/JsonText.h>
#include <session/LoginAndRegister.h>

EarnGoldScrollView::EarnGoldScrollView(EarnGoldDelegate delegate)
    : ViewController(u"News/Coins/EarnGoldView.qml"_s), m_delegate(std::move(delegate))
{
    // What one user has not played yet says nothing about the next.
    PresentUser::follow(this, [this] { setZVGoldNewItems({}); });
    requestDataFromServer();
}

void EarnGoldScrollView::requestDataFromServer()
{
    if (!LibraryHuds::isConnectionAvailable(this)) return;
    // Waiting covers the credential as well as the call; it ends here if there is no credential,
    // else in take().
    setWaiting(true);
    session()->whenCredentialIsReady(this, [this](const QString &credential) {
        if (credential.isEmpty()) return setWaiting(false);
        const LibraryCall call{.address = GMFileUtil::getURLAddressByKey(u"GetEarners"_s),
                               .body = JsonText::filled(u"{\"client\":\"%@\"}"_s, {u"ios"_s}),
                               .timeout = 60'000};
        call.send(this, [this](const LibraryReply &reply) { take(reply.object()[u"Data"]); });
    });
}

void EarnGoldScrollView::take(const QJsonValue &tasks)
{
    constexpr int most = 300; // each has a picture to be fetched
    setWaiting(false);
    m_jsArray = recordList<EarnTask>(tasks, most);
    addview();
}

void EarnGoldScrollView::setWaiting(bool waiting)
{
    if (std::exchange(m_waiting, waiting) != waiting) Q_EMIT waitingChanged();
}

void EarnGoldScrollView::setZVGoldNewItems(const QStringList &identifiers)
{
    m_newItems = identifiers;
    addview();
}

void EarnGoldScrollView::addview()
{
    // The order matters: fetchPictures() walks the tiles that showTiles() has just made.
    if (m_jsArray.isEmpty()) return;
    showTiles();
    fetchPictures();
    addAnimitionLogin();
}

void EarnGoldScrollView::showTiles()
{
    QList<EarnTile> tiles;
    for (const EarnTask &task : m_jsArray)
        tiles.append({.task = task,
                      .picture = TaskPictures::file(task),
                      .isNew = UserControl::hasCerUserLogin() && m_newItems.contains(task.m_Item1)});
    // Five tasks make six tiles.
    m_tiles.replace(tiles << EarnTile{.isLast = true});
    Q_EMIT laidOut();
}

void EarnGoldScrollView::fetchPictures()
{
    // An arriving picture runs showTiles() and not addview(), so it neither starts the fetches
    // again nor restarts the invitation.
    for (const EarnTile &tile : m_tiles.records())
        if (!tile.isLast && tile.picture.isEmpty())
            TaskPictures::fetch(tile.task, this, [this] { showTiles(); });
}

void EarnGoldScrollView::addAnimitionLogin()
{
    if (UserControl::hasCerUserLogin()) return m_invitation.end();
    m_invitation.begin();
    // begin() has stopped the timers. If the view is not there yet, viewDidAppear() starts them.
    if (hasAppeared()) m_invitation.startTimers();
}

double EarnGoldScrollView::contentHeight() const
{
    constexpr int columns = 3, room = 200;
    // Whole rows only: six tiles give 2 * 110 + 200 = 420, and so do seven, whose started row has
    // to fit into the extra 200.
    return m_tiles.count() / columns * 110 + room;
}

void EarnGoldScrollView::goTotheWebView(const EarnTile &tile)
{
    if (UserControl::hasCerUserLogin()) {
        // The mark goes before the host opens the task. A tap by someone not logged in takes none
        // away.
        m_newItems.removeAll(tile.task.m_Item1);
        showTiles();
        m_delegate.earnViewClickToEarnTheGold(tile.task);
    } else {
        m_delegate.earnViewClickToLogin();
    }
    noteMarksLeft();
    m_delegate.theNewiconCount(m_newItems.size());
}

void EarnGoldScrollView::noteMarksLeft() const
{
    const QString path = Files::documents() + u"/isRemoveRedIcoin.plist"_s;
    // The file stands for no marks left, so it is removed as long as there are some.
    m_newItems.isEmpty() ? PropertyList::write(path, QVariantList{u"yes"_s}) : QFile::remove(path);
}

void EarnGoldScrollView::judgeMentIsOrNotBindPhone(std::function<void(bool)> answer)
{
    askWhetherPhoneIsBound(this, std::move(answer));
}

void EarnGoldScrollView::alertViewClickedButtonAtIndex(int button)
{
    // Button 1 accepts the offer; the others do nothing.
    if (button == 1) m_delegate.earnViewClickToBindPhone();
}
