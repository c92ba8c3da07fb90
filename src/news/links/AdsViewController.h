#pragma once

#include <kit/screens/ViewController.h>
#include <kit/web/WebPage.h>

// A web page with a bar below it: back, forward, done.
class AdsViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(WebPage *page READ page CONSTANT)
public:
    explicit AdsViewController(QObject *parent = nullptr);

    void setSoruceUrl(const QString &address) { m_soruceUrl = address; }
    WebPage *page() const { return m_page; }
    Q_INVOKABLE void goBack() { m_page->goBack(); }
    Q_INVOKABLE void goForward() { m_page->goForward(); }
    // Leaves whoever shows it.
    Q_INVOKABLE void done();

protected:
    void viewWillAppear() override { m_page->load(m_soruceUrl); }

private:
    QString m_soruceUrl;
    WebPage *m_page;
};
