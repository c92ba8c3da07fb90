#pragma once

#include <QObject>
#include <QPointer>
#include <core/sharing/AppShareObject.h>
#include <core/sharing/ShareTargets.h>
#include <kit/device/sharing/ShareClients.h>
#include <kit/screens/ViewController.h>

// The dispatcher: hands a record to the app of a target in the form that this app expects, and tells the
// reader in an alert how it has ended.
class ShareSDK : public QObject, public ShareClients::Delegate
{
    Q_OBJECT
public:
    static ShareSDK &shareInstance();

    static void RegisterWeixinSDK(const QString &appId);
    static void RegisterWeiboSDK(const QString &appKey);
    static void RegisterQQSDK(const QString &appId);

    // The caller has tested the target's key.
    static void shareInSDKType(ShareType type, const AppShareObject &record, ViewController *over);

    // When the target cannot be used now, the reader has been told so.
    bool isSurportWithType(ShareType type) const;
    // The last record that a target could take, and the last screen that has shared.
    const AppShareObject &appShareObject() const { return m_appShareObject; }
    ViewController *rootViewController() const { return m_rootViewController; }

    void onWeChatResp(int errorCode) override;
    void onQQResp(int result) override;
    void didReceiveWeiboResponse(int statusCode) override;

Q_SIGNALS:
    // The composer of text messages is about to come, and has finished.
    void sharePushToMessViewController();
    void shareMessageFinish(bool sent);

private:
    ShareSDK() = default;

    void dispatch(ShareType type);
    void shareBySinaSDK() const;
    void shareByWeiXinChat(ShareClients::Scene scene) const;
    void shareByQQ(ShareClients::Scene scene) const;
    void shareSMSPicker();

    AppShareObject m_appShareObject;
    QPointer<ViewController> m_rootViewController;
};
