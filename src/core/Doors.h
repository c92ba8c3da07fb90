#pragma once

#include <core/records/AdNews.h>
#include <core/records/News.h>
#include <core/records/Part.h>
#include <functional>
#include <kit/ViewController.h>

class InputBoxView;
class WebPage;

// Whoever opened an article or a photo set and shows its row.
class ReadingOpener
{
public:
    virtual ~ReadingOpener() = default;
    // The item was read, praised or collected: its row may look different now.
    virtual void rowsChanged() = 0;
};

// How a screen was opened, and so where its back button leads.
enum class Origin {
    Pushed = 0,     // on the opener's navigation
    WindowRoot = 1, // it is the window's root: back leads home
    OverWindow = 2, // its navigation lies over the window and is removed
    Search = 3,     // pushed by the search
};

// An article or a photo set to read.
struct Reading
{
    News news;
    QString navTitle; // the column's name
    Origin origin = Origin::Pushed;
    QPointer<WebPage> contentWebView = {}; // lent by the opener, who keeps it; none: the screen makes its own
    QPointer<ViewController> opener = {};  // told through ReadingOpener, when it is one
};

// The pages of one first-level column, side by side.
class ColumnPager : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    virtual void showColumn(const Part &firstLevel) = 0;
};

// The page behind the menu item "more": the reader's own page, settings and the like.
class MorePage : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    // Builds the rows anew.
    virtual void CombinedData(int flag) = 0;
    virtual void showAlertPoint() = 0;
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

enum class TradePassword { Set, Change, Questions, CustomerService };

// Where one module opens a screen or uses a service of another. Each door is filled in by the app; one that
// nobody filled leads to a notice that says so.
struct Doors
{
    // News.
    std::function<ColumnPager *()> columnPager;
    std::function<ViewController *(const Reading &)> article;
    std::function<ViewController *(const Reading &)> photoSet;
    std::function<ViewController *()> search;
    std::function<ViewController *(const QString &tag)> tagSearch;
    // The bar is the article's; the comments keep its count up to date.
    std::function<ArticleComments *(const News &, InputBoxView *bar)> articleComments;
    // What else to read, below an article: a block as tall as its frame, which it sets when it knows its
    // rows.
    std::function<ViewController *(const News &)> recommendedReading;
    std::function<ViewController *(const News &)> allComments;
    std::function<ViewController *(const QString &authorId)> author;
    std::function<void(const News &, ViewController *over)> share;
    std::function<void(const News &)> playAudio;

    // The side drawer, the main menu and the way home.
    std::function<void()> toggleDrawer;
    std::function<void()> backToHome;
    std::function<void(bool hidden)> hideMainMenu;
    std::function<MorePage *()> morePage;

    // The session: each slides in over the given screen, or over the window when there is none.
    std::function<void(ViewController *over)> login;
    std::function<void(ViewController *over)> accountManage;
    std::function<void(ViewController *over)> bindPhone; // "BindPhoneSuccess" tells that it was done
    std::function<void(TradePassword, ViewController *over)> tradePassword;

    // Other modules' home screens.
    std::function<ViewController *()> chat;
    std::function<ViewController *()> square;
    std::function<ViewController *()> lottery;
    std::function<ViewController *()> contribute;
    std::function<ViewController *()> recharge;
    std::function<ViewController *(const QString &address)> shopPage;
    std::function<ViewController *(Origin)> myComments;
    // The chat's red envelope behind a tapped notification: forgets its unread mark and opens it over the
    // window.
    std::function<void(const QString &messageId)> redEnvelope;

    // Advertisements for a place ("1" headline, "22" stream, "23" whole column); one view for the end of an
    // article.
    std::function<void(const QString &place, QObject *context, std::function<void(const QList<AdNews> &)>)>
        advertisements;
    std::function<void(QObject *context, std::function<void(ViewController *)>)> articleAdvertisement;

    // At the start of the app, in this order.
    std::function<void()> initDataCollectionCenter;
    std::function<void(const QString &weixinKey, const QString &weiboKey)> registerShareKeys;
    std::function<void()> makeChatStore;
    std::function<void()> showRedEnvelopeOrLuckyView;
    std::function<void()> showStartAdvertisement; // not when the launch login has used up its time

    static Doors &open();

    // Goes through a door that answers nothing; silent when nobody filled it.
    template <typename... Arguments>
    static void pass(const std::function<void(Arguments...)> &door,
                     const std::type_identity_t<Arguments> &...arguments)
    {
        if (door) door(arguments...);
    }
    // The same for what the reader asked for: tells when this part of the app is not there.
    template <typename... Arguments>
    static void knock(const std::function<void(Arguments...)> &door,
                      const std::type_identity_t<Arguments> &...arguments)
    {
        door ? door(arguments...) : sayNotThere();
    }
    // The screen behind a door, or the notice in its place.
    template <typename Screen, typename... Arguments>
    static ViewController *screen(const std::function<Screen *(Arguments...)> &door, const QString &title,
                                  const std::type_identity_t<Arguments> &...arguments)
    {
        return door ? door(arguments...) : notice(title);
    }
    // A screen with a way back that says that this part of the app is not there yet.
    static ViewController *notice(const QString &title);
    static void sayNotThere();
};
