#include "ZVInterests.h"

#include "ZVIHViewController.h"

#include <QCoreApplication>
#include <kit/dialogs/Hud.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>

namespace {

void askForInterests(const QString &userId, const QString &authContent, QObject *context,
                     const ZVIHNetEngine::Answer &answer)
{
    ZVIHNetEngine::getContentFromURL(ZVIHFileUtil::getURLAddressByKey(u"GetUserInterestInfoPhoneURL"_s),
                                     JsonText::filled(uR"({"userId":"%@"})"_s, {userId}), authContent,
                                     context, answer);
}

} // namespace

ZVInterests *ZVInterests::sharedZVInterests()
{
    static auto *const interests = new ZVInterests(QCoreApplication::instance());
    return interests;
}

void ZVInterests::showZVIHManageViewOnParentView(ViewController *parentView, const QString &userId,
                                                 const QString &appId, const QString &authContent)
{
    if (!parentView || userId.isEmpty() || appId.isEmpty() || authContent.isEmpty())
        return ZVIHViewController::remind(u"参数不正确，无法显示兴趣爱好界面"_s);
    ZVIH_USERID = userId;
    ZVIH_APPID = appId;
    ZVIH_AUTHCONTENT = authContent;
    ZVIH_INTERESTSARR = {};
    // The sign goes with its parent, and the answer with the sign.
    Hud *sign = Hud::show(
        {.text = u"请稍候，正在加载....."_s, .waiting = true, .dimmed = true, .canBeLeft = true}, parentView);
    askForInterests(userId, authContent, sign, [this, sign](const LibraryReply &reply) {
        if (!reply.json().isArray()) {
            sign->setText(u"网络不好,请稍后重试"_s);
            return sign->hideAfter(ZVIHViewController::readingTime);
        }
        sign->hide();
        ZVIH_INTERESTSARR = reply.json().toArray();
        if (!ZVIH_INTERESTSARR.isEmpty() && sign->host()) layPickerOver(sign->host());
    });
}

ZVIHViewController *ZVInterests::getZVIHViewController() { return new ZVIHViewController(*this); }

void ZVInterests::layPickerOver(ViewController *parentView)
{
    ZVIHViewController *picker = getZVIHViewController();
    picker->initInterests();
    picker->setTCell(m_tipCell);
    parentView->addChild(picker, ScreenList::Slide::FromRight);
}

ZVIHTipCell *ZVInterests::getTipCellView(const QString &userId, const QString &authContent)
{
    if (!m_tipCell) m_tipCell = new ZVIHTipCell(this);
    checkIsFirstSetInterests(userId, authContent, m_tipCell,
                             [this](bool isFirst) { m_tipCell->offerReward(isFirst); });
    return m_tipCell;
}

void ZVInterests::checkIsFirstSetInterests(const QString &userId, const QString &authContent,
                                           QObject *context, const std::function<void(bool)> &answer)
{
    ZVIHNetEngine::getContentFromURL(ZVIHFileUtil::getURLAddressByKey(u"CheckFirstURL"_s),
                                     JsonText::filled(uR"({"UserId":"%@"})"_s, {userId}), authContent,
                                     context, [this, answer](const LibraryReply &reply) {
                                         ZVIH_ISFIRST = Values::flag(QVariant(reply.text()));
                                         answer(ZVIH_ISFIRST);
                                     });
}

void ZVInterests::getUserInterestInfo(const QString &userId, QObject *context,
                                      const std::function<void(const QJsonArray &)> &answer)
{
    askForInterests(userId, {}, context,
                    [answer](const LibraryReply &reply) { answer(reply.json().toArray()); });
}

void ZVInterests::setUserInterests(const Choice &choice, QObject *context,
                                   const std::function<void(const QJsonValue &)> &answer)
{
    if (choice.interests.isEmpty()) {
        QMetaObject::invokeMethod(
            context, [answer] { answer(QJsonValue::Undefined); }, Qt::QueuedConnection);
        return;
    }
    const JsonText body = JsonText()
                              .add("userId", choice.userId)
                              .add("interestIds", choice.interests)
                              .add(choice.appIdKey, choice.appId);
    ZVIHNetEngine::getContentFromURL(ZVIHFileUtil::getURLAddressByKey(u"SetUserInterestsURL"_s), body.text(),
                                     choice.authContent, context,
                                     [answer](const LibraryReply &reply) { answer(reply.json()); });
}
