#pragma once

#include "WebDescription.h"

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// A web page with a bar and an address bridge. A screen of this kind derives from it, and describes itself in
// its constructor.
class WebScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(WebPage *page READ page CONSTANT)
    Q_PROPERTY(QString pageName READ pageName CONSTANT)
    Q_PROPERTY(WebBar::Kind bar READ bar CONSTANT)
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(double bottomRoom READ bottomRoom NOTIFY stateChanged)
    Q_PROPERTY(QColor color READ color CONSTANT)
    Q_PROPERTY(bool progressLine READ hasProgressLine CONSTANT)
    Q_PROPERTY(QString waitingText READ waitingText NOTIFY stateChanged)
    Q_PROPERTY(QString failureText READ failureText CONSTANT)
    Q_PROPERTY(QString failureButton READ failureButton CONSTANT)
    Q_PROPERTY(bool waiting READ isWaiting NOTIFY stateChanged)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY stateChanged)
public:
    explicit WebScreen(const QString &title = {}, QObject *parent = nullptr);
    // Once, before the screen is shown.
    void describe(WebDescription description);

    // Only http and https reach the page: any other address is a load that has failed.
    void load(const PageRequest &request);
    // For an address that tells who the reader is.
    void load(const PageRequestMaker &make);
    // Shows the waiting sign until the next page can be read, or its load has ended. A text takes the place
    // of the sign's.
    void waitForLoad(const QString &text = {});
    // Treats the address as one whose load has failed.
    void fail(const LoadEnd &end);
    // The page that failed once more, else the one that is shown. Without a network it says so instead.
    Q_INVOKABLE virtual void retry();

    // A sheet that reloads the page, or opens it in the system's browser; and its button.
    void showMoreOPActionSheetView();
    void makeMoreButton(NavPart *button);

    // For a screen on which the main menu comes and goes.
    void setBottomRoom(double room);

    // By the back rules, and out of the screen when the last way back has failed.
    Q_INVOKABLE void back();
    Q_INVOKABLE void stepBack();
    Q_INVOKABLE void stepForward();
    Q_INVOKABLE void close();
    // Off the navigation, the window or the screen that shows it, whatever the description says about
    // closing.
    void leave(bool animated = true);

    WebPage *page() const { return m_page; }
    CustomNav *nav() const { return m_description.nav; }
    bool isWaiting() const;
    // The face that offers another try lies over the page.
    bool hasFailed() const { return m_failed && failureFace() == WebFailure::TapToRetry; }

Q_SIGNALS:
    void stateChanged();

protected:
    void viewDidLoad() override;

private:
    QString pageName() const { return m_description.pageName; }
    WebBar::Kind bar() const { return m_description.bar; }
    double bottomRoom() const { return m_description.bottomRoom; }
    QColor color() const { return m_description.color; }
    bool hasProgressLine() const { return m_description.waiting.progressLine; }
    QString waitingText() const { return m_description.waiting.text; }
    QString failureText() const { return m_description.failure.text; }
    QString failureButton() const { return m_description.failure.button; }

    WebFailure::Face failureFace() const;
    WebPage::Verdict decide(const PageNavigation &navigation);
    void uncover();
    void loadEnded(const LoadEnd &end);
    void arrived(const QString &address);
    void showFailure();

    WebDescription m_description;
    WebPage *m_page;
    QPointer<Alert> m_alert;
    int m_retries = 0;        // since the last page that came
    bool m_hasLoaded = false; // some load has begun
    bool m_hasPage = false;   // and some page stands
    bool m_waits = false;     // until the next load ends
    bool m_isParsed = false;  // the page that is loading can be read already
    bool m_failed = false;
    bool m_hasTriedBack = false; // since the last page that came, or new way that was taken
    bool m_wasNoAddress = false; // the failure was not the page's: there is nothing to load again
};
