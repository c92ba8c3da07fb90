#pragma once

#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One card of the personal page below its header and mood. Its picture has the name of its text.
struct PersonalRow
{
    Q_GADGET
    QML_VALUE_TYPE(personalRow)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(bool beginsSection MEMBER beginsSection)
    Q_PROPERTY(bool endsSection MEMBER endsSection)
public:
    bool operator==(const PersonalRow &) const = default;

    QString text;
    bool beginsSection = false;
    bool endsSection = false;
};
