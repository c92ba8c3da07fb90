#pragma once

#include <QObject>

struct BSAPIResponse;

// Offers the reader a newer version of the app when there is one.
class VersionCheck : public QObject
{
    Q_OBJECT
public:
    using QObject::QObject;

    // For the start of the app: says nothing unless there is one.
    static void ask(QObject *context);

    // For a reader who asks: every outcome is told. Does nothing while a check is under way.
    void checkUpdates();
    // Drops the answer that is waited for.
    void cancel();

private:
    void updateCurrentVersions(const BSAPIResponse &response);

    bool m_isCanClick = true;
};
