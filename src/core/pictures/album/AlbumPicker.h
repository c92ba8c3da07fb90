#pragma once

#include <QFileSystemWatcher>
#include <QSet>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// A photo of the album in the grid.
struct AlbumTile
{
    Q_GADGET
    QML_VALUE_TYPE(albumTile)
    Q_PROPERTY(QString path MEMBER path)
    Q_PROPERTY(bool ticked MEMBER ticked)
public:
    bool operator==(const AlbumTile &) const = default;

    QString path;
    bool ticked = false;
};

// What the users of the album picker vary.
struct AlbumStyle
{
    Q_GADGET
    QML_VALUE_TYPE(albumStyle)
    Q_PROPERTY(QSizeF tile MEMBER tile)
    Q_PROPERTY(double tickSize MEMBER tickSize)
    Q_PROPERTY(double top MEMBER top)
    Q_PROPERTY(double bottom MEMBER bottom)
    Q_PROPERTY(bool hasTicks READ hasTicks)
public:
    // What a tap on a photo does.
    enum class Tap {
        Ticks,
        Opens,    // the owner shows it, in an AlbumBrowser; only the tick itself ticks
        Confirms, // one photo is wanted: there is no tick and no counter
    };

    bool hasTicks() const { return tap != Tap::Confirms; }

    Tap tap = Tap::Ticks;
    int maximum = 9;
    QString counter = u"完成(%1/%2)"_s; // the done button: so many of at most so many
    QString limitToast;                 // for a tick too many; empty: nothing is said
    QSizeF tile{90, 120};
    double tickSize = 25;
    double top = 7, bottom = 0; // above the first line and below the last
};

// The album as a grid, the newest photo first, from which the reader chooses. Photos that vanish or cannot be
// read drop out of grid and choice. The owner closes it when it has taken the choice; `Photos` reads and
// copies the files.
class AlbumPicker : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(AlbumStyle style MEMBER m_style CONSTANT)
    Q_PROPERTY(QAbstractItemModel *tiles READ tiles CONSTANT)
    Q_PROPERTY(bool loading READ isLoading NOTIFY loadingChanged)
public:
    // What was chosen at an earlier visit counts and leads the choice, but shows no tick.
    explicit AlbumPicker(const AlbumStyle &style, const QStringList &earlier = {});

    // The alert for a reader who has denied the app the album.
    static void tellDenial();

    CustomNav *nav() const { return m_nav; }
    QAbstractItemModel *tiles() { return &m_tiles; }
    bool isLoading() const { return m_loading; }

    // Paths, as the grid shows them.
    const QStringList &pictures() const { return m_pictures; }
    // Paths, in the order in which they were chosen.
    QStringList chosen() const { return m_earlier + m_ticked; }
    bool isTicked(const QString &path) const { return m_ticked.contains(path); }

    Q_INVOKABLE void tap(const QString &path);
    // Taking a tick away also takes that photo out of the earlier choice.
    Q_INVOKABLE void toggle(const QString &path);
    Q_INVOKABLE void drop(const QString &path);
    void confirm();
    void goBack();
    // Once it has answered, the picker confirms and opens nothing until it appears anew, or this is called.
    void askAgain() { m_answered = false; }

Q_SIGNALS:
    void loadingChanged();
    void picturesChanged();
    void chosenChanged();
    // The three answers. After `cancelled` the picker pops itself, unless it is its navigation's root.
    void confirmed(const QStringList &paths);
    void opened(int index);
    void cancelled();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override { askAgain(); }

private:
    void readAlbum();
    void setPictures(QStringList paths);
    void showChoice();

    AlbumStyle m_style;
    CustomNav *m_nav;
    RecordList<AlbumTile> m_tiles;
    QFileSystemWatcher m_folder;
    QStringList m_pictures;
    QSet<QString> m_dropped; // they stay out when the folder is read anew
    QStringList m_earlier;
    QStringList m_ticked;
    int m_unreadChanges = 0; // of the folder
    bool m_loading = true;
    bool m_answered = false;
};
