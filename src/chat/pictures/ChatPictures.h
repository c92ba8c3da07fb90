#pragma once

#include <QPointer>
#include <chat/sending/Outbox.h>

class AlbumPicker;
class ConversationTable;
class NavigationController;
class NobSWEmoticonsKeyboard;
class ViewController;

// The pictures of a conversation's screen: from the bar's two tiles to the outbox, from a bubble to the
// viewer.
class ChatPictures : public QObject
{
public:
    ChatPictures(Outbox::Partner partner, ConversationTable &table, NobSWEmoticonsKeyboard &bar,
                 ViewController *screen);

    // A photo of the album is shown before it is sent.
    void localPhoto() { openAlbum(true); }
    // A shot is sent at once. So is a photo of the album, which stands in for a camera that is missing.
    void callCame();
    void onClickImage(const QString &messageId);
    // The reader has left: album and camera close, and what was sent goes on.
    void stop();

private:
    void openAlbum(bool previews);
    void didFinishPicking(AlbumPicker *album, const QString &path, bool previews);
    void passImage2(const QString &path);
    void closeAlbum();

    const Outbox::Partner m_partner;
    ConversationTable &m_table;
    ViewController *m_screen;
    QPointer<NavigationController> m_picker;
    std::unique_ptr<QObject> m_shot; // the camera is open for as long as it lives
};
