#pragma once

#include <QList>
#include <QString>
#include <chat/bubbles/records/SysPresenter.h>
#include <optional>

// What a chat message says on its way out. Peers read the very bytes, so each layout keeps its order of keys
// and its blanks; what a layout has no place for is left out.
struct OutgoingDocument
{
    enum Layout { Text, ResentText, File, AdvertisementFile, AdvertisementText, TradeCard };

    QString text() const;
    // As JSON wants it, but line breaks stay raw.
    static QString escaped(const QString &value);

    Layout layout = Text;
    QString msgId;
    QString message; // the text, or the address of the file
    QString date;    // whole seconds since 1970
    QString fromid, userName, iconPath;
    QString plainIconPath; // a file names the sender's own photo too, when that sender signs as an agent
    QString sceneType;
    std::optional<int> source;
    std::optional<int> soundtime; // of a voice; a file without one is a picture
    std::optional<QString> squareName;
    QString squareAppid;
    QList<SysPresenter> mentions;
    QString advertisementId;
    QString url, imageUrl; // of a trade card
};
