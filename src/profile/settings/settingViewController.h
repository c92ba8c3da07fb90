#pragma once

#include <profile/table/TableScreen.h>

// The settings: account, interests, pictures, caches, messages and the full screen.
class settingViewController : public TableScreen
{
    Q_OBJECT
public:
    settingViewController();

    // The opener. The caches are cleared by it, when it is 我的.
    void delegate(QObject *opener) { m_delegate = opener; }
    // Opens the certification page, or the login. No row leads there.
    void tapRealNameAuthLabelGesR();

private:
    void openInterests();
    void clearCaches();
    void handleClearCacheAfterLabelUpdate();

    QPointer<QObject> m_delegate;
};
