#pragma once

#include "AdActivation.h"

#include <QColor>
#include <QJsonObject>
#include <QObject>
#include <QPointer>
#include <QUrl>
#include <core/records/AdNews.h>
#include <functional>
#include <optional>

class LaunchSplash;
class PhoneWindow;
class ViewController;
struct Landing;

// What is asked of the advertising service.
struct AdQuery
{
    QString userID;
    QString ADType;
    QString isAnon;
    int ADNum = 1;
    QString appId = {}; // none: this app
};

// The one entry to advertising: it keeps what the places share, fetches and reports, and opens the pages that
// advertisements and links lead to. No failure is shown or tried again. Its entries to the places stand in
// places/ZVAdvertisementPlaces.cpp.
class ZVAdvertisement : public QObject
{
    Q_OBJECT
public:
    // Each gets nothing when no answer came, and is dropped when its context is gone.
    using Offers = std::function<void(const std::optional<QList<AdNews>> &)>;
    using Receipt = std::function<void(const std::optional<QJsonObject> &)>;
    // Who opens a page. It lies over the window either way, but without a presenter that one opens nothing.
    enum class From { WindowRoot, Presenter };

    // A given screen presents the pages from now on.
    static ZVAdvertisement *sharedZVAdvertisement(ViewController *presenter = nullptr);

    // It is not owned: once it has been closed, the window's root stands in. Null when none was set.
    ViewController *zvAsvertiseViewController() const;
    void setZvAsvertiseViewController(ViewController *presenter);
    // Pages with a title of their own need the presenter.
    bool isTUWEN() const { return m_isTUWEN; }
    void setIsTUWEN(bool isTUWEN) { m_isTUWEN = isTUWEN; }
    // The pages' bars are white, with black words.
    bool isWrc() const { return m_isWrc; }
    void setIsWrc(bool isWrc) { m_isWrc = isWrc; }
    // The app's own until somebody gives another.
    QColor themeColor() const;
    void setThemeColor(const QColor &color) { m_themeColor = color; }
    QString appId() const { return m_appId; }
    static bool clearLocalADCache();

    void getZVAD(const AdQuery &query, QObject *context, Offers answer);
    void activateZVAD(const AdActivation &activation, QObject *context, Receipt answer);
    // Several in one call. Nothing is sent when there are none, or when one of them is incomplete.
    void activateZVAD(const QList<AdActivation> &items, const QString &authContent, QObject *context,
                      Receipt answer);
    // Sends the report and shows the coins that it earned, whatever has become of the caller by then.
    void report(const AdActivation &activation);

    // The session's reader has seen an advertisement: of the carousel, or of the given place.
    void browseADClickWithADId(const QString &ADId, const QString &ADType = AdType::carousel)
    {
        browseADWithADId(ADId, ADType);
    }
    void browseADWithADId(const QString &ADId, const QString &ADType);
    // The same for text links and the rows under an article; shows no toast.
    void browseContentADClickWithADId(const QString &ADId, QObject *context,
                                      std::function<void(qint64 gold)> earned);
    // The session's reader has tapped one: opens its page, which reports the click.
    void adOnClickWithADId(const QString &ADId, const QString &ADType, const QString &adURL,
                           const QColor &themeColor);
    void adOnClickWithADId(const QString &ADId, const QString &adURL, const QColor &themeColor)
    {
        adOnClickWithADId(ADId, AdType::carousel, adURL, themeColor);
    }

    // Each lays a landing page over the window; the page reports the click that it is given.
    void showAdvertisementDetails(const QString &address, const std::optional<AdActivation> &dict,
                                  From from = From::WindowRoot);
    void showDetailInfoAdsView(const QString &address, const std::optional<AdActivation> &dict)
    {
        showAdvertisementDetails(address, dict, From::Presenter);
    }

    // Links, without any report.
    void ZVCommunicate(const QColor &color, const QString &address);
    void ZVCommunication(const QColor &color, const QString &address); // needs the presenter
    void ZVCommunicate(const QColor &color, const QString &address, const QString &title);
    void ZVCommodityAPP(const QColor &color, const QString &address); // a page of red envelopes

    // The reader's red envelopes, for the message that announced one.
    void ZVCommunicateRedBonus(const QColor &color, const QString &messageId);
    void ZVCommunicateRedBonusForTW(const QColor &color, const QString &messageId); // needs the presenter
    static QString walletAddress(const QString &messageId);

    // The launch advertisement over the key window, when it comes within the time: with a countdown, or until
    // the duration has passed. A window has one; a further call does nothing.
    void showStartADVRequestTimeInterval(double seconds, const AdReader &reader, const QColor &themeColor);
    void showStartADVDuration(double seconds, const AdReader &reader, const QColor &themeColor,
                              const QString &ADType = AdType::launch);
    // Lays the cover of the first of these before its reader is known; the time counts from now.
    void layStartCover(PhoneWindow *window, double seconds, const QUrl &startPicture);
    // Whatever has been laid over the window since lies under the cover.
    void raiseStartCover();
    // Whether it was shown: every user sees it once.
    static bool showRedBonusAlertWithColor(const QColor &color);

    // Views for other screens, which belong to the first that takes them. Pages always come, if only none.
    using Block = std::function<void(ViewController *)>;
    void getZVCarouselADImages(const AdQuery &query, double imageViewHeight, const QColor &themeColor,
                               QObject *context, std::function<void(const QList<ViewController *> &)> answer);
    // These two report their advertisements as seen, and do not answer when none came.
    void getZVLinkAds(const QString &userID, const QString &isAnon, const QString &authorId, QObject *context,
                      Block answer);
    void getDetailInfoAds(const QString &userID, const QString &isAnon, const QString &authorId,
                          QObject *context, Block answer);
    // Narrower text links, which report nothing; null when none came.
    void getZVPlainLinkAds(const QString &userID, const QString &isAnon, const QString &authorId,
                           QObject *context, Block answer, int ADNum = 2);

    // What the places were last told; their taps report with it, whoever has logged in since.
    AdReader reader;
    QString authorid;    // of the text links
    QString adType;      // of the carousel
    QString startADType; // of the launch advertisement

private:
    ZVAdvertisement();
    void send(const QList<AdActivation> &items, const QString &authContent, QObject *context, Receipt answer);
    void present(Landing landing, From from, bool animated = false);
    void askForStartADV(const AdReader &reader, const QString &ADType, const QColor &themeColor);

    QString m_appId;
    QPointer<ViewController> m_presenter;
    bool m_hasPresenter = false;
    bool m_isTUWEN = false;
    bool m_isWrc = false;
    QColor m_themeColor;
    QPointer<LaunchSplash> m_splashView;
    QPointer<PhoneWindow> m_coveredWindow;
};
