#pragma once

#include <core/records/Part.h>
#include <kit/screens/ViewController.h>
#include <kit/web/WebPage.h>

// A column that is a web page.
class WebColumnViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(WebPage *page READ page CONSTANT)
    Q_PROPERTY(double barsHeight READ barsHeight NOTIFY barsHeightChanged)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY failedChanged)
public:
    explicit WebColumnViewController(QObject *parent = nullptr);

    // A new address is loaded at once when the page is seen, otherwise when it next is.
    void setColumn(const Part &column);
    // The pager's bars lie over so much of the page's upper end.
    double barsHeight() const { return m_barsHeight; }
    void setBarsHeight(double height);

    WebPage *page() const { return m_page; }
    bool hasFailed() const { return m_failed; }
    Q_INVOKABLE void goBack() { m_page->goBack(); }
    Q_INVOKABLE void goForward() { m_page->goForward(); }
    Q_INVOKABLE void reload();

Q_SIGNALS:
    void barsHeightChanged();
    void failedChanged();
    // Kept columns do not know their addresses.
    void addressWanted();

protected:
    void viewDidAppear() override { loadIfNew(); }

private:
    void loadIfNew();
    void load();
    void setFailed(bool failed);

    QString m_address;
    QString m_loadedAddress;
    WebPage *m_page;
    double m_barsHeight = 0;
    bool m_failed = false;
};
