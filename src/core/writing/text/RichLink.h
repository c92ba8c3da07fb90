#pragma once

#include <QColor>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <optional>

// A stretch of a rich text that can be tapped.
struct RichLink
{
    Q_GADGET
    QML_VALUE_TYPE(richLink)
    Q_PROPERTY(Kind kind MEMBER kind)
    Q_PROPERTY(QString address MEMBER address)
public:
    // The first three are what a text can find by itself; the others only its owner knows.
    enum Kind { Web = 1, Mail = 2, Telephone = 4, Name = 8, Custom = 16 };
    Q_ENUM(Kind)
    using Kinds = QFlags<Kind>;

    // Web addresses ("http://…", "https://…", "www.…"), mail addresses and telephone numbers, as far as their
    // kinds are wanted: from left to right, in one pass.
    static QList<RichLink> foundIn(const QString &text, Kinds wanted);

    bool operator==(const RichLink &) const = default;
    qsizetype end() const { return start + length; }

    Kind kind = Custom;
    qsizetype start = 0, length = 0;
    // Of a link that was found: "http://www.…", "mailto:…" or "tel:…". Else whatever the owner gave.
    QString address = {};
    // In place of the style's.
    std::optional<QColor> color = {};
    std::optional<bool> underlined = {};
};

Q_DECLARE_OPERATORS_FOR_FLAGS(RichLink::Kinds)
