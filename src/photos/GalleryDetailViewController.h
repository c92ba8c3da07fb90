#pragma once

#include "GalleryItems.h"
#include "GalleryVerdicts.h"

#include <core/doors/ReadingDoors.h>
#include <core/lists/NewsRow.h>
#include <core/pictures/pager/PicturePager.h>
#include <core/reading/Favorite.h>
#include <core/records/people/Author.h>
#include <core/writing/CommentComposer.h>
#include <optional>

struct BSAPIResponse;

// A photo set, full screen: a page a photo between two bars, and behind the last photo the sets that it
// recommends. A set that was seen once opens from the phone.
class GalleryDetailViewController : public ViewController, public InputTextDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(PicturePager *carousel READ carousel CONSTANT)
    Q_PROPERTY(GalleryVerdicts *verdicts READ verdicts CONSTANT)
    Q_PROPERTY(Face face READ face NOTIFY pagesChanged)
    Q_PROPERTY(QList<NewsRow> tiles READ tiles NOTIFY pagesChanged)
    Q_PROPERTY(QString commentCount READ commentCount NOTIFY bottomBarChanged)
    Q_PROPERTY(bool collected READ isCollected NOTIFY bottomBarChanged)
    Q_PROPERTY(bool collectable READ isCollectable NOTIFY bottomBarChanged)
    Q_PROPERTY(bool hasAuthor READ hasAuthor NOTIFY bottomBarChanged)
public:
    enum class Face { Loading, Pages, Failed };
    Q_ENUM(Face)

    explicit GalleryDetailViewController(const Reading &reading);
    ~GalleryDetailViewController() override;

    const Reading &reading() const { return m_reading; }
    const News &currentNews() const { return m_reading.news; }
    PicturePager *carousel() { return &m_carousel; }
    GalleryVerdicts *verdicts() { return &m_verdicts; }
    Face face() const { return m_face; }
    // The recommended sets that the last page has room for.
    QList<NewsRow> tiles() const;
    QString commentCount() const;
    bool isCollected() const { return m_favorite.isSet(); }
    // Not before the platform was asked whether it is collected.
    bool isCollectable() const { return m_collectable; }
    bool hasAuthor() const { return m_author.has_value(); }

    Q_INVOKABLE void loadPages();
    Q_INVOKABLE void leftBtnClik();
    Q_INVOKABLE void openRecommended(const NewsRow &tile);
    Q_INVOKABLE void collectButtonClick();
    Q_INVOKABLE void downLoadButtonClick() { m_carousel.saveCurrentAndTell(); }
    Q_INVOKABLE void shareButtonClick();
    Q_INVOKABLE void commentButtonClick();
    Q_INVOKABLE void checkAllComment();
    Q_INVOKABLE void CheckAuthorAction();

    void sendMessageWithString(const QString &text) override;

Q_SIGNALS:
    void pagesChanged();
    void bottomBarChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidDisappear() override;

private:
    void newsQueryRecommendsCallback(const BSAPIResponse &response);
    void showPages(const GalleryItems &set);
    void showFace(Face face);
    // A tap on a photo: the bars go, or come back.
    void hidenBar();
    // Places the bars while the pages move.
    void isShowed();
    void placeBars();
    void expush_mothed(const News &set);
    // Leaves, when the first photo is dragged back.
    void willBeginDragging();
    void leave(bool animated);

    // The bottom bar: GalleryActions.cpp.
    void connectBottomBar();
    void askForCommentCount();
    void showCommentCount(int count);
    void findAuthorAction();
    void makeInputBar();
    // Puts keyboard and input bar away.
    void putThekeyboard();
    void push(ViewController *screen);

    Reading m_reading;
    GalleryItems m_items;
    PicturePager m_carousel{this};
    GalleryVerdicts m_verdicts;
    Favorite m_favorite;
    CommentComposer m_composer;
    InputBoxView *m_textView = nullptr; // made when the reader first writes
    std::optional<Author> m_author;
    Face m_face = Face::Loading;
    QString m_complaint;      // why it has failed, until it is said
    bool m_isShowing = false; // the photo alone: the reader has tapped the bars away
    bool m_isDex = false;     // the pages have rested on the recommended sets
    bool m_collectable = false;
};
