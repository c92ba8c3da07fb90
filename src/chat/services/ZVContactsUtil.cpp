/*
 * Builds the addresses of the chat's services and holds the settings that the app shares with the
 * chat. An address is put together on each call from a host in the configuration and a fixed path,
 * so nothing is cached here. Colour and location belong to the single instance that
 * shareInstance() hands out.
 */
#include "ZVContactsUtil.h"

#include <QCoreApplication>
#include <session/Endpoints.h>

namespace {

QString chatServiceAddress(const char *hostKey, const QByteArray &path)
{
    const QString host =
        Endpoints::propertyList(u"ipFile.plist"_s).value(QLatin1StringView(hostKey)).toString();
    // Without this test a missing host would leave "/path", which looks like an address; callers
    // can check for an empty text instead.
    return host.isEmpty() ? QString() : Endpoints::address(host + u'/' + QLatin1StringView(path));
}

} // namespace

ZVContactsUtil &ZVContactsUtil::shareInstance()
{
    static ZVContactsUtil util;
    return util;
}

QString ZVContactsUtil::chatHost() { return Endpoints::host(u"api_host_GroupChat"_s); }

QString ZVContactsUtil::social(const char *path)
{
    return chatServiceAddress("api_host_GroupChat", QByteArray("Zenvor.BZQ.SNS.SV.") + path);
}

QString ZVContactsUtil::getPostUrl()
{
    return chatServiceAddress("api_host_upload", "Zenvor.VDQ.BaseApp.FileServer.SV.FileSV.svc/UploadFile");
}

QString ZVContactsUtil::getDownLoadUrl()
{
    return chatServiceAddress("api_host_upload",
                              "Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetFile?fileURL=");
}

QString ZVContactsUtil::getSendAdMessageUrl()
{
    return chatServiceAddress("api_host_wqv", "Zenvor.BZQ.WQV.SV.MessageReplySV.svc/GetReply");
}

QString ZVContactsUtil::getAdCoinUrl()
{
    return chatServiceAddress("api_host_adCoin", "Zenvor.BZQ.WQV.SV.MessageReplySV.svc/GoldSubLedger");
}

QString ZVContactsUtil::getCreatAppUerUrl()
{
    return chatServiceAddress("api_host_wux", "Zenvor.BZQ.WUX.SV.UserSV.svc/GetAppUserInfos");
}

QString ZVContactsUtil::getUserPosition()
{
    return chatServiceAddress("api_host_Position", "Zenvor.BZQ.WPM.BP.SocialBP.svc/GetUserLocationList")
        .replace(u"test"_s, u"dev"_s);
}

QColor ZVContactsUtil::getSkinColor() const
{
    // Comparing rgba() finds white however the colour was specified. Alpha counts too, so a
    // half-transparent white is kept as a colour of its own.
    return color.isValid() && color.rgba() != QColor(Qt::white).rgba() ? color : QColor(100, 30, 20);
}

void ZVContactsUtil::getLoaction()
{
    // The application owns the object. The QPointer turns null if it is deleted, and the next call
    // then makes a new one.
    if (!locManager) locManager = new Location(QCoreApplication::instance());
    locManager->start();
}
