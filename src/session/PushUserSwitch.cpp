#include "PushUserSwitch.h"

#include "LoginAndRegister.h"
#include "PushChannel.h"

#include <kit/storage/Bundle.h>

void PushUserSwitch::reSetSocketUserID(const QString &userId, Caller caller)
{
    if (session()->messageCenterStartResult() != 0) {
        if (caller != Caller::SilentLogin && !userId.isEmpty())
            Q_EMIT session()->messageCenterWanted(userId, caller == Caller::LoginScreen);
        return;
    }
    PushChannel *channel = session()->pushChannel();
    if (!channel) return;
    const QString appId = Bundle::infoText(Bundle::appId), former = session()->socketUID();
    if (!former.isEmpty()) channel->RemoveAppwithUserId(former, appId);
    if (userId.isEmpty()) return;
    channel->AddAppwithUserId(userId, appId);
    session()->setSocketUID(userId);
}
