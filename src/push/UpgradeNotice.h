#pragma once

#include <QObject>
#include <session/ZVMessageEntity.h>

// Tells the reader of a new version of the app, at most once a day for each version.
class UpgradeNotice : public QObject
{
    Q_OBJECT
public:
    // None set: the version of the app's own files.
    void setAppVersion(const QString &version) { m_appVersion = version; }
    void check(const ZVMessageEntity &message);

private:
    bool isNews(const QJsonValue &version) const;

    QString m_appVersion;
};
