#pragma once

#include <core/widgets/CustomNav.h>
#include <kit/screens/ViewController.h>
#include <kit/web/WebPage.h>

// The app's own browser for one address: back through its pages, close, reload, or go on in the system's
// browser.
class ZVCommonLinkViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(WebPage *wv READ wv CONSTANT)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY stateChanged)
    Q_PROPERTY(bool retrying READ isRetrying NOTIFY stateChanged)
public:
    explicit ZVCommonLinkViewController(const QString &linkUrlString, const QString &navTitle = {});

    // Slides it in over the window.
    static ZVCommonLinkViewController *present(const QString &linkUrlString, const QString &navTitle = {});

    QString linkUrlString() const { return m_linkUrlString; }
    CustomNav *nav() const { return m_nav; }
    WebPage *wv() const { return m_page; }
    bool hasFailed() const { return m_failed; }
    bool isRetrying() const { return m_retrying; }

    void goBack();
    void close();
    Q_INVOKABLE void refreshLoading();
    void showMoreOPActionSheetView();

Q_SIGNALS:
    void stateChanged();

protected:
    void viewDidLoad() override;

private:
    void load(const QString &address);
    void finished(bool succeeded);

    QString m_linkUrlString;
    CustomNav *m_nav;
    WebPage *m_page;
    bool m_retrying = false;
    bool m_failed = false;
};
