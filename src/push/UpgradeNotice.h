#pragma once

#include <QObject>
#include <session/ZVMessageEntity.h>

// Tells the reader of a new version of the app, at most once a day for each version.
class UpgradeNotice : public QObject
{
    Q_OBJECT
public:
    // None set: the version of the app's own files.
    void SetAppVersion(const QString &version) { m_appVersion = version; }
    void check(const ZVMessageEntity &message);

private:
    // A notice that names no version (a null text) is always news.
    bool isNews(const QString &announced) const;

    QString m_appVersion;
};
