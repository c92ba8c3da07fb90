#pragma once

#include <QVariant>

// What the session and the account screens tell the app. Nothing has to be answered.
class LARDelegate
{
public:
    virtual ~LARDelegate() = default;
    // A business push message: "MSGTYPE", "MSG" (UTF-8 bytes), "ProductType" and "ProductSecondType".
    virtual void getMessageFromSocketWithMessage(const QVariantMap &) {}
    // The login view was closed, or somebody logged in through it.
    virtual void ZVLoginViewBackToSuperView() {}
    virtual void ZVLoginCallBack() {}
};
