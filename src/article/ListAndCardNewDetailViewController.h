#pragma once

#include "ArticlePage.h"
#include "ArticleText.h"

#include <core/Author.h>
#include <core/CustomNav.h>
#include <core/Doors.h>
#include <core/Favorite.h>
#include <core/InputBoxView.h>
#include <core/ReaderVerdict.h>

class SettingView;

// The article screen: the platform's page between a title bar and the comment bar, and below the page, in one
// scroll, an advertisement and the newest comments.
class ListAndCardNewDetailViewController : public ViewController, public InputTextDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(ArticlePage *page READ page CONSTANT)
    Q_PROPERTY(ArticleComments *comments READ comments CONSTANT)
    Q_PROPERTY(ViewController *linkADSView READ linkADSView NOTIFY linkADSViewChanged)
    Q_PROPERTY(bool loading READ isLoading NOTIFY stateChanged)
    Q_PROPERTY(QString failure READ failure NOTIFY stateChanged)
    Q_PROPERTY(bool fullScreen READ isFullScreen NOTIFY stateChanged)
public:
    explicit ListAndCardNewDetailViewController(const Reading &reading);

    CustomNav *nav() const { return m_nav; }
    ArticlePage *page() const { return m_page; }
    ArticleComments *comments() const { return m_comments; }
    ViewController *linkADSView() const { return m_linkADSView; }
    InputBoxView *textView() const { return m_textView; }
    const News &currentNews() const { return m_reading.news; }
    bool isLoading() const { return m_loading; }
    // What stands in the article's place when it could not be had.
    QString failure() const { return m_failure; }
    // The title bar is away, so that there is more to read.
    bool isFullScreen() const { return m_fullScreen; }

    Q_INVOKABLE void reloadNews();
    Q_INVOKABLE void scrollViewDidScroll(double offset, double contentHeight, double height);
    Q_INVOKABLE void hiddenKeyBoard();
    Q_INVOKABLE void leftButtonPress();
    Q_INVOKABLE void readAllComment();

    void sendMessageWithString(const QString &text) override;
    void clickShareBtn() override;

    // The settings panel's choices.
    void changeFontSize(double pointSize);
    void clikedCopyLinkBtn();
    void report();
    void clickedCheckAuthor(const Author &author);
    void textViewRemoveSettingView() { m_textView->removeSettingView(); }

    // What the page asks for.
    void selectedTagesWithName(const QString &tag);
    void CreateICarouselWithIndex(int index);

Q_SIGNALS:
    void linkADSViewChanged();
    void stateChanged();

protected:
    void viewDidLoad() override;
    void viewWillAppear() override;
    void viewDidDisappear() override;
    QList<ViewController *> shownScreens() const override;

private:
    void makeBar();
    ViewController *makeSettingView();
    void connectPage();
    void showNewsDetail();
    void articleArrived(const QString &html);
    void articleFailed(bool deleted);
    void pageStood();
    void getContentAds();
    void setFullScreen(bool fullScreen);
    void fulfil(const PageWish &wish);
    void praiseOrStep(int type);
    void present(ViewController *screen);
    void chongzhi();

    Reading m_reading;
    CustomNav *m_nav;
    ArticleText m_text;
    ArticlePage *m_page;
    Favorite m_favorite;
    ReaderVerdict m_verdict;
    InputBoxView *m_textView;
    ArticleComments *m_comments = nullptr;
    QPointer<ViewController> m_linkADSView;
    QPointer<SettingView> m_settingView;
    QString m_failure;
    double m_lastOffset = 0;
    bool m_loading = false;
    bool m_fullScreen = false;
    bool m_hasLoadAd = false;
};
