#pragma once

#include "BorrowedPage.h"
#include "PageBridge.h"

#include <QDeadlineTimer>
#include <QTimer>

// An article's web page inside a screen that scrolls by itself: loaded, measured, and read for what it wants
// of the app. The page is as tall as its text, the web view only as tall as the screen: a window that stands
// where the reader looks, and shows the part of the page that belongs there.
class ArticlePage : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to an article")
    Q_PROPERTY(WebPage *contentWebView READ contentWebView CONSTANT)
    Q_PROPERTY(double height READ height NOTIFY heightChanged)
    Q_PROPERTY(bool stands READ stands NOTIFY heightChanged)
    Q_PROPERTY(double windowTop READ windowTop NOTIFY windowMoved)
    Q_PROPERTY(double windowWidth READ windowWidth CONSTANT)
    Q_PROPERTY(double windowHeight READ windowHeight CONSTANT)
public:
    explicit ArticlePage(WebPage *contentWebView);

    void loadText(const QString &html, int praiseState);
    WebPage *contentWebView() const { return m_web.get(); }
    // In points, once the page stands: loaded for the first time, and measured. Pictures that take long are
    // not waited for; the page grows when they come, and with whatever else grows in it.
    double height() const { return m_height; }
    bool stands() const { return m_height > 0; }
    double windowTop() const;
    static double windowWidth();
    static double windowHeight();
    const QStringList &imageArray() const { return m_imageArray; }

    // Scales the text and measures anew. What the reader looks at stays in its place.
    void changeHtmlContentSize(int index);
    // How far the screen is scrolled.
    Q_INVOKABLE void setOffset(double offset);
    void run(const QString &script) { ask(script, {}); }
    void pause() { run(u"Pause();"_s); }
    // The reader goes back: the page falls silent, and nothing more is heard of it.
    void leave();
    bool isLeft() const { return m_left; }

Q_SIGNALS:
    void wished(const PageWish &wish);
    // The waiting is over, well or badly.
    void settled();
    void stood();
    // The page's process has ended, and with it what was shown. A text can be loaded again.
    void lost();
    void heightChanged();
    void windowMoved();
    // The reader's place lies at another offset now.
    void placeMoved(double offset);

private:
    void ask(const QString &script, WebPage::Answer answer);
    WebPage::Verdict shouldStartLoad(const WebPage::Navigation &navigation);
    void finished(bool succeeded);
    void lookWhetherLoaded();
    void watchLoading();
    void firstFinishLoad();
    void pageChanged();
    void followChanges(std::function<void()> done = {});
    QString measures() const;
    void follow(int marker, double placeShift, double jump);
    std::optional<double> keptPlace(double height, double placeShift) const;
    void findPictures();
    void stand(int height);
    void resize(double height, std::optional<double> offset);
    void followWindow();

    BorrowedPage m_web;
    PageBridge m_bridge;
    QString m_stamp;   // heads the text, and tells it from those that the web view had before
    QTimer m_nextLook; // until the page is complete
    QDeadlineTimer m_picturesAwaited;
    int m_praiseState = 0;
    QStringList m_imageArray;
    double m_height = 0;
    int m_marker = 0;      // where the text ended when it was last measured
    int m_changesTold = 0; // by the page, since the question that is under way
    double m_offset = 0;
    std::optional<int> m_shownTop; // what the page was last told to show
    bool m_scrolling = false;
    bool m_firstFinishLoad = false;
    bool m_left = false;
};
