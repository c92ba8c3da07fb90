#pragma once

#include "../earning/EarnTask.h"
#include "GameShare.h"
#include "GameSteps.h"

#include <core/state/PresentUser.h>
#include <core/web/screen/WebScreen.h>
#include <kit/NotificationCenter.h>

namespace Notifications {

// The page of a task: it was left from its start, so there may be more coins.
inline constexpr NotificationName earnFinished{"EarnFinish"};

} // namespace Notifications

// The page of one task: a scratch card, a wheel. Its addresses tell of coins, of errors and of games that can
// be shared. Another user closes it.
class ECWebViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ECWebViewController(const EarnTask &task);

    // With "1" the bar shows the title that a page's address names.
    void setType(const QString &type) { m_type = type; }
    QString ShareURL() const { return m_ShareURL; }
    // Loads the task from its start.
    void createTheWebView();
    void popToSupperViewControll();
    void reloadWebView() { page()->reload(); }
    void clickToShare() { m_share.clickToShare(); }

protected:
    void viewDidDisappear() override;

private:
    PageRequest startPage();
    QList<AddressRule> steps();
    void toObtainAppAddress();
    AppShareObject shareOffer() const;
    AddressRule sharedGame(const QString &path, const QPointF &place, const QString &title);
    void layShareButton();
    void showTheCoinView(const QString &coins);
    void pageCame(const QString &address);
    void leaveWith(std::initializer_list<NotificationName> news);

    EarnTask m_task;
    QString m_type;
    GameMarks m_marks;
    GameShare m_share;
    QString m_GoBackUrl; // where the start has led
    bool m_isStarting = false;
    QString m_ShareURL;
    QString m_shareTitle;
    std::optional<QPointF> m_sharePlace; // on the page
    QPointer<TapArea> m_sharebutton;     // over the word that the page itself has drawn there
    QPointer<ViewController> m_coin_View;
    bool m_hasLeft = false;
    PresentUser m_user{[this] { leaveWith({}); }};
};
