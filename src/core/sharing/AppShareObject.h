#pragma once

#include <QByteArray>
#include <QString>

// What a screen hands to another app. A text that was never set is null.
struct AppShareObject
{
    bool operator==(const AppShareObject &) const = default;

    QString shareContent;     // the message; for WeChat and QQ the description below the title
    QString shareTopic;       // the title in WeChat and QQ
    QString shareDesc;        // carried between screens, never sent
    QString shareMessSrc;     // likewise
    QString shareGotoUrl;     // the link
    QString shareIcon;        // the address of the icon, never sent
    QByteArray shareIconData; // the icon as PNG or JPEG
};
