#pragma once

#include <core/web/screen/WebScreen.h>

// The app's own browser for one address: back through its pages, close, reload, or go on in the system's
// browser.
class ZVCommonLinkViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ZVCommonLinkViewController(const QString &linkUrlString, const QString &navTitle = {});

    // Slides it in over the window.
    static ZVCommonLinkViewController *present(const QString &linkUrlString, const QString &navTitle = {});

    QString linkUrlString() const { return m_linkUrlString; }

private:
    QString m_linkUrlString;
};
