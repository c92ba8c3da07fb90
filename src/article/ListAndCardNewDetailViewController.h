#pragma once

#include "ArticlePage.h"
#include "ArticleText.h"
#include "RecommendedReading.h"

#include <core/doors/AdvertisingDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/reading/Favorite.h>
#include <core/reading/ReaderVerdict.h>
#include <core/records/people/Author.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/writing/input/InputBoxView.h>

// The article screen: the platform's page between a title bar and the comment bar, and below the page, in one
// scroll, an advertisement, what else to read, and the newest comments.
class ListAndCardNewDetailViewController : public ViewController, public InputTextDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(ArticlePage *page READ page CONSTANT)
    Q_PROPERTY(ArticleComments *comments READ comments CONSTANT)
    Q_PROPERTY(RecommendedReading *recommended READ recommended CONSTANT)
    Q_PROPERTY(ViewController *linkADSView READ linkADSView NOTIFY blocksChanged)
    Q_PROPERTY(bool advertises READ advertises CONSTANT)
    Q_PROPERTY(bool loading READ isLoading NOTIFY stateChanged)
    Q_PROPERTY(bool stored READ isStored NOTIFY stateChanged)
    Q_PROPERTY(QString failure READ failure NOTIFY stateChanged)
    Q_PROPERTY(bool fullScreen READ isFullScreen NOTIFY stateChanged)
public:
    explicit ListAndCardNewDetailViewController(const Reading &reading);
    ~ListAndCardNewDetailViewController() override;

    CustomNav *nav() const { return m_nav; }
    ArticlePage *page() { return &m_page; }
    ArticleComments *comments() const { return m_comments; }
    RecommendedReading *recommended() { return &m_recommended; }
    ViewController *linkADSView() const { return m_linkADSView; }
    // Whether an advertisement can come at all, so that its place is kept free.
    bool advertises() const { return bool(AdvertisingDoors::open().articleAdvertisement); }
    InputBoxView *textView() const { return m_textView; }
    const News &currentNews() const { return m_reading.news; }
    bool isLoading() const { return m_loading; }
    // The text comes from the phone: there is nothing to wait for.
    bool isStored() const { return !m_text.wasRequested(); }
    // What stands in the article's place when it could not be had.
    QString failure() const;
    // The title bar is away, so that there is more to read.
    bool isFullScreen() const { return m_fullScreen; }

    Q_INVOKABLE void reloadNews();
    // The reader scrolls, by finger or wheel.
    Q_INVOKABLE void scrollViewDidScroll(double offset, double contentHeight, double height);
    Q_INVOKABLE void hiddenKeyBoard();
    Q_INVOKABLE void leftButtonPress();
    Q_INVOKABLE void readAllComment();
    Q_INVOKABLE void tapRecommandRead(const NewsRow &row);

    void sendMessageWithString(const QString &text) override;
    void clickShareBtn() override;

Q_SIGNALS:
    void blocksChanged();
    void stateChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidDisappear() override;
    QList<ViewController *> shownScreens() const override;

private:
    enum class Failure { None, Deleted, NotLoaded };

    void connectPage();
    void articleArrived(const QString &html);
    void articleFailed(bool deleted);
    void pageStood();
    void getContentAds();
    void carry(ViewController *block);
    QList<ViewController *> blocks() const;
    void setFullScreen(bool fullScreen);

    // The bar and its settings panel.
    void makeBar();
    ViewController *makeSettingView();
    void changeFontSize(double pointSize);
    void clikedCopyLinkBtn();
    void report();
    void clickedCheckAuthor(const Author &author);
    void textViewRemoveSettingView() { m_textView->removeSettingView(); }

    // The way on to a recommended article.
    void expush_mothed(const News &item);
    void chongzhi(); // to the recharge, when the reader lacks coins

    // What the page asks for.
    void fulfil(const PageWish &wish);
    bool isCovered() const;
    void selectedTagesWithName(const QString &tag);
    void present(ViewController *screen);
    void CreateICarouselWithIndex(int index); // shows the pictures
    void praiseOrStep(int type);
    void tellVerdict(const QString &script);

    Reading m_reading;
    CustomNav *m_nav;
    ArticleText m_text;
    ArticlePage m_page;
    Favorite m_favorite;
    ReaderVerdict m_verdict;
    InputBoxView *m_textView;
    QPointer<ArticleComments> m_comments;
    RecommendedReading m_recommended;
    QPointer<ViewController> m_linkADSView;
    QPointer<ViewController> m_cover; // the picture viewer or link page that was opened last
    Failure m_failure = Failure::None;
    double m_lastOffset = 0;
    bool m_loading = false;
    bool m_fullScreen = false;
    bool m_hasLoadAd = false;
};
