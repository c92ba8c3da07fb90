#pragma once

#include <kit/screens/ViewController.h>
#include <kit/web/WebPage.h>

// The platform's page on which people prove who they are, with a bar of its own at the bottom.
class ZVRealNameAuthViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(WebPage *webView READ webView CONSTANT)
public:
    explicit ZVRealNameAuthViewController(const QString &soruceURL);

    WebPage *webView() { return &m_webView; }
    // The certification page of a user.
    static QString addressFor(const QString &userId);

    Q_INVOKABLE void finishBtnClicked();
    Q_INVOKABLE void goBack();
    Q_INVOKABLE void goForward();

protected:
    void viewDidLoad() override;

private:
    QString m_soruceURL;
    WebPage m_webView;
};
