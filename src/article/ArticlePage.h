#pragma once

#include "PageBridge.h"

// An article's web page inside a screen that scrolls by itself: loaded, measured, as tall as its text, and
// read for what it wants of the app.
class ArticlePage : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to an article")
    Q_PROPERTY(WebPage *contentWebView READ contentWebView CONSTANT)
    Q_PROPERTY(double height READ height NOTIFY heightChanged)
    Q_PROPERTY(bool stands READ stands NOTIFY heightChanged)
public:
    // The web page may be lent by somebody who keeps it.
    ArticlePage(WebPage *contentWebView, QObject *parent);

    void loadText(const QString &html, int praiseState);
    WebPage *contentWebView() const { return m_web; }
    // In points, once the page stands: loaded completely for the first time, and measured.
    double height() const { return m_height; }
    bool stands() const { return m_height > 0; }
    const QStringList &imageArray() const { return m_imageArray; }

    // Scales the text and measures anew.
    void changeHtmlContentSize(int index);
    // Shows the page from this height on; the web view is only as tall as the screen.
    Q_INVOKABLE void scrollTo(double top);
    void run(const QString &script) { m_web->runScript(script); }
    void pause() { run(QStringLiteral("Pause();")); }
    // The reader leaves: the web page goes back empty, unless it shows something else by now.
    void leave();
    void giveBack();

Q_SIGNALS:
    void wished(const PageWish &wish);
    // The waiting is over, well or badly.
    void settled();
    // The reader may have scrolled the web view itself while it was still loading.
    void stood(double scrolled);
    void heightChanged();

private:
    WebPage::Verdict shouldStartLoad(const WebPage::Navigation &navigation);
    void finished(bool succeeded);
    void firstFinishLoad();
    void findPictures();
    void measure(std::function<void(int marker)> done);
    void setHeight(double height);

    QPointer<WebPage> m_web;
    PageBridge m_bridge;
    QString m_html;
    int m_praiseState = 0;
    QStringList m_imageArray;
    double m_height = 0;
    int m_top = 0;
    int m_shownTop = 0;
    bool m_scrolling = false;
    bool m_firstFinishLoad = false;
    bool m_left = false;
};
