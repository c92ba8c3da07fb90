#pragma once

#include "ZVIHNetEngine.h"
#include "ZVIHTipCell.h"

#include <QColor>
#include <QJsonArray>

class ZVIHViewController;

// The way to the interest tags by which a user steers what is recommended. Every answer comes later, and not
// when its context is gone.
class ZVInterests : public QObject
{
    Q_OBJECT
public:
    static ZVInterests *sharedZVInterests();

    // For the bar of the next picker.
    void setCustomColor(const QColor &color) { ZVIH_CUSTOMCOLOR = color; }
    // Loads the user's tags and lays the picker over the parent.
    void showZVIHManageViewOnParentView(ViewController *parentView, const QString &userId,
                                        const QString &appId, const QString &authContent);
    // A new picker; it belongs to the screen that takes it.
    ZVIHViewController *getZVIHViewController();

    // Always the same row; its reward text follows the service's answer.
    ZVIHTipCell *getTipCellView(const QString &userId, const QString &authContent);
    // False also when the service does not answer.
    void checkIsFirstSetInterests(const QString &userId, const QString &authContent, QObject *context,
                                  const std::function<void(bool isFirst)> &answer);
    // Empty when the list cannot be had.
    static void getUserInterestInfo(const QString &userId, QObject *context,
                                    const std::function<void(const QJsonArray &)> &answer);

    // A user's choice, as it is sent.
    struct Choice
    {
        QString userId, appId;
        QStringList interests;
        QString authContent;
        QString appIdKey = u"appId"_s;
    };
    // Answers the service's reply; undefined when there is none. Without interests nothing is sent.
    static void setUserInterests(const Choice &choice, QObject *context,
                                 const std::function<void(const QJsonValue &)> &answer);

    // Of the latest opening.
    QString ZVIH_USERID, ZVIH_APPID, ZVIH_AUTHCONTENT;
    QJsonArray ZVIH_INTERESTSARR;
    // The user has not chosen interests before.
    bool ZVIH_ISFIRST = true;
    QColor ZVIH_CUSTOMCOLOR = Qt::red;

private:
    using QObject::QObject;
    void layPickerOver(ViewController *parentView);

    QPointer<ZVIHTipCell> m_tipCell;
};
