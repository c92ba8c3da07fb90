#include <chat/services/ZVCommunicationApi.h>
#include <core/doors/Doors.h>

ViewController *ZVCommunicationApi::ZVCommunicationWithChatTitle(const QString &title, const QColor &, double,
                                                                 bool)
{
    return Doors::notice(title);
}

ViewController *ZVCommunicationApi::ZVlastContactsViewController(bool, bool)
{
    return Doors::notice(u"消息"_s);
}

ViewController *ZVCommunicationApi::ZVContactsViewController(bool, bool)
{
    return Doors::notice(u"通讯录"_s);
}

ViewController *ZVCommunicationApi::ZVAdListEntitys() { return Doors::notice(u"红包"_s); }

ViewController *ZVCommunicationApi::agentList(const SceneListModel &scene,
                                              const std::optional<QList<SMEncUser>> &)
{
    return Doors::notice(scene.sceneName);
}

ViewController *ZVCommunicationApi::sceneList(const QColor &, const QList<SceneListModel> &, const QString &)
{
    return Doors::notice(u"客服"_s);
}
