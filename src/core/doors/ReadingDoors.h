#pragma once

#include "Doors.h"

#include <core/records/News.h>
#include <core/records/Part.h>
#include <core/records/Photo.h>

class InputBoxView;
class WebPage;

// Whoever opened an article or a photo set and shows its row.
class ReadingOpener
{
public:
    virtual ~ReadingOpener() = default;
    // The item was read, praised or collected: its row may look different now.
    virtual void rowsChanged() = 0;
    // The title of an article to which the reader goes on from one that was opened here.
    virtual QString columnName() const { return {}; }
    // The reader has left a photo set by its back button.
    virtual void delay() {}
};

// The way by which the reader came to a photo set. It is what the platform's callers hand over, and stays for
// that: the viewer keeps it and hands it on to the sets that it recommends, but nothing that is shown depends
// on it.
struct GalleryContext
{
    enum SuperVC { Elsewhere = 0, ColumnOfSets = 1, Viewer = 2 };

    SuperVC superVC = Elsewhere;
    News sourceNews = {};
    QList<News> fatherArray = {}, newsArray = {}, listSourceArray = {}; // the items among which it was chosen
    // Only for a set that another viewer recommended: that viewer, its photos, and its own list and opener.
    bool isRecommendAtlas = false;
    QPointer<ViewController> superGalleryVC = {}, galleryViewControl = {};
    QList<Photo> superArray = {};
    QList<News> grandPaArray = {};
    QPointer<ViewController> grandPaDel = {};

    static GalleryContext chosen(SuperVC where, const News &set, const QList<News> &among)
    {
        return {where, set, among, among, among};
    }
};

// An article or a photo set to read.
struct Reading
{
    News news;
    QString navTitle; // the column's name
    Origin origin = Origin::Pushed;
    QPointer<WebPage> contentWebView = {}; // lent by the opener, who keeps it; none: the screen makes its own
    QPointer<ViewController> opener = {};  // told through ReadingOpener, when it is one
    GalleryContext gallery = {};
};

// The pages of one first-level column, side by side.
class ColumnPager : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    virtual void showColumn(const Part &firstLevel) = 0;
};

// The newest comments under an article: a view as tall as its content, without scrolling of its own, which
// also sends what the article's input bar hands over.
class ArticleComments : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(qreal contentHeight READ contentHeight NOTIFY contentHeightChanged)
public:
    using ViewController::ViewController;
    virtual qreal contentHeight() const = 0;
    // Asks for the comments, once; the block stands from then on.
    virtual void addComment() = 0;
    // What the reader wrote: a comment, or an answer to the one that was chosen.
    virtual void sendMessage(const QString &text) = 0;
    virtual void hiddenKeyBoard() = 0;
    // Pushes the screen with all comments on the article's navigation.
    virtual void readAllComment() = 0;

Q_SIGNALS:
    void contentHeightChanged();
};

// Columns, articles, photo sets and their comments.
struct ReadingDoors : DoorsOf<ReadingDoors>
{
    // A pager without a column yet.
    Door<ColumnPager *()> columnPager;
    // The screens in which an item is read; the caller shows them as the reading's origin says.
    Door<ViewController *(const Reading &)> article;
    Door<ViewController *(const Reading &)> photoSet;
    // The search, empty or already under way for a tag; both are to be pushed.
    Door<ViewController *()> search;
    Door<ViewController *(const QString &tag)> tagSearch;
    // The bar is the article's; the comments keep its count up to date.
    Door<ArticleComments *(const News &, InputBoxView *bar)> articleComments;
    // All comments on an item, and the page of an author; both are to be pushed.
    Door<ViewController *(const News &)> allComments;
    Door<ViewController *(const QString &authorId)> author;
};
