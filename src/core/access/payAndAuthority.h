#pragma once

#include "ReadingCaller.h"
#include "ReadingTerms.h"

#include <QPointer>
#include <core/records/News.h>
#include <core/state/PaymentUnderWay.h>
#include <functional>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/ViewController.h>

struct BSAPIResponse;
struct LibraryCall;

// The check before an item opens: free, bought, to be paid for, or not for this reader. Each check keeps its
// own item, terms and user, and owns itself. A newer check of the same screen, a reader who goes on
// elsewhere, a navigation laid over the window or a change of the user ends it; once its trade is sent, only
// the last does.
//
//     const auto open = [this](const News &item, bool) { show(item); };
//     payAndAuthority::check(item, ReadingCallers::search, this, open);
class payAndAuthority : public QObject
{
    Q_OBJECT
public:
    // Shows the item and sets its read mark. The waiting sign has gone by then.
    using Open = std::function<void(const News &item, bool justPaid)>;

    // Opens what is free or marked as read at once. The action runs at most once, and only while the screen
    // is on a navigation: what was paid for a screen that has gone or was covered opens over the window,
    // under the title.
    static void check(const News &item, const ReadingCaller &caller, ViewController *screen, Open open,
                      const QString &title = {});
    // For no screen: asks the platform whatever the read marks say, and opens the item over the window.
    static void isCanRead(const News &item, const QString &title);

    ~payAndAuthority() override;

private:
    enum class Stage { Asking, Trading, Ended };
    using Step = std::function<void(const QJsonObject &reply)>;

    payAndAuthority(const News &item, const ReadingCaller &caller, ViewController *screen, Open open,
                    const QString &title);
    static bool makeWayFor(const News &item, const ViewController *screen);

    // Whether the reader may read.
    void askPrice();
    void priceArrived(const BSAPIResponse &response);
    void precheck();
    void askOwner();
    void showIsZu(const QJsonObject &owner);
    void hasReadOrNo(const QString &ownerId, const QString &orgId);
    void groupsArrived(const QJsonObject &reply);

    // The payment: each alert is a state.
    void askToPay();
    void passwordKnown(bool isSet);
    void askNewPassword(const QString &title);
    void setPassword(const QString &password, const QString &again);
    void askPassword(const QString &message = {});
    void payeWithDic(const QJsonObject &payee, const QString &password);
    void ext_payed(const BSAPIResponse &response);
    void tradeRefused(std::optional<qint64> code);
    void recharge();

    // The ends.
    void open();
    void openPaid();
    void expush_mo();
    void tell(const QString &title, const QString &message);
    void sayOffline();
    void followReader(const ViewController *screen);
    void screenWasLaid(const ViewController *screen);
    void abandon();
    void end();

    // From one step to the next.
    bool goesOn();
    void take(const QJsonValue &reply, const Step &step);
    std::function<void(const BSAPIResponse &)> then(Step step);
    void send(const LibraryCall &call, Step step);
    // The last button confirms; any other ends the check.
    void ask(const QString &title, const QString &message, const QStringList &buttons,
             std::function<void(const Alert &)> confirmed, const QList<Alert::Field> &fields = {});
    enum class Sign { HoldsNothing, HoldsScreen };
    void showSign(Sign sign = Sign::HoldsNothing);
    void hideSign();

    const News m_item;
    const ReadingCaller m_caller;
    const QPointer<ViewController> m_screen;
    const Open m_open; // none: there never was a screen
    const QString m_title;
    QString m_userId; // none until the platform is asked about this reader
    ReadingTerms m_terms;
    ReadingRight m_right;
    Stage m_stage = Stage::Asking;
    bool m_isCovered = false;
    QPointer<Alert> m_alert;
    QPointer<Hud> m_sign;
    PaymentUnderWay m_isAtMoney{[this] { return m_stage != Stage::Ended && !m_userId.isEmpty(); }};
};
