#pragma once

#include "ChatBadge.h"

#include <core/writing/text/RichText.h>

struct SceneListModel;

// Where the parts of a conversation cell stand, in points from its upper edge. Each list has its own.
struct CellFrames
{
    Q_GADGET
    QML_VALUE_TYPE(cellFrames)
    Q_PROPERTY(int height MEMBER height)
    Q_PROPERTY(int photoY MEMBER photoY)
    Q_PROPERTY(int nameY MEMBER nameY)
    Q_PROPERTY(int previewY MEMBER previewY)
public:
    bool operator==(const CellFrames &) const = default;

    int height = 50, photoY = 4, nameY = 5, previewY = 30, previewWidth = 150;
};

// A row of any of the chat's lists, ready to show.
struct ChatListRow
{
    Q_GADGET
    QML_VALUE_TYPE(chatListRow)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString prefix MEMBER prefix)
    Q_PROPERTY(QString photo MEMBER photo)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(RichText preview READ preview)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(QString distance MEMBER distance)
    Q_PROPERTY(QString sexPicture MEMBER sexPicture)
    Q_PROPERTY(ChatBadge badge MEMBER badge)
    Q_PROPERTY(bool pinned MEMBER pinned)
    Q_PROPERTY(bool swiped MEMBER swiped)
    Q_PROPERTY(QString caption MEMBER caption)
    Q_PROPERTY(CellFrames frames MEMBER frames)
public:
    // With the picture of a group.
    static ChatListRow of(const SceneListModel &scene);

    // A person's photo; until it is there, the picture of a user, or of an agent for the name "kefu".
    void cellSetPhotoImageWith(const QString &address, const QString &ownerName = {});
    // The same for a group.
    void setGroupPhoto(const QString &address);
    // "[position]name" shows the position apart.
    void setCellName(const QString &fullName);
    void setSex(const QString &sex);
    void setDistance(const QString &metres);
    // 0 for what is no number.
    static double metresOf(const QString &distance);
    // Drops what no cell has room for, so that none lays out a stranger's million letters.
    void cutTexts();
    // Measured when a cell asks for it: a list has hundreds of rows, and shows ten.
    RichText preview() const;
    bool operator==(const ChatListRow &) const = default;

    // What the row stands for: a record of the store, or else a scene or a group.
    qint64 recordId = 0;
    QString sceneId;

    QString name, prefix;
    QString photo;   // an address, or none
    QString picture; // one of the app's named pictures, below the photo
    QString lastMessage, time;
    QString distance, sexPicture;
    ChatBadge badge;
    bool pinned = false;
    bool swiped = false; // it shows its button "删除"
    QString caption;     // of a section: the row is nothing else
    CellFrames frames;
};
