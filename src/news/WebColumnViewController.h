#pragma once

#include <core/Part.h>
#include <kit/ViewController.h>
#include <kit/WebPage.h>

// A column that is a web page.
class WebColumnViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(WebPage *page READ page CONSTANT)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY failedChanged)
public:
    explicit WebColumnViewController(const QString &title, const QString &address, QObject *parent = nullptr);

    WebPage *page() const { return m_page; }
    Q_INVOKABLE void goBack() { m_page->goBack(); }
    Q_INVOKABLE void goForward() { m_page->goForward(); }
    bool hasFailed() const { return m_failed; }
    // Another address is loaded at once when the page has been seen, otherwise when it first is.
    void setAddress(const QString &address);
    Q_INVOKABLE void reload();

Q_SIGNALS:
    void failedChanged();

protected:
    void viewDidAppear() override;

private:
    void setFailed(bool failed);

    QString m_address;
    WebPage *m_page;
    bool m_failed = false;
};
