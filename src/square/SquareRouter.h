#pragma once

#include <QColor>
#include <functional>
#include <square/data/records/HDNoticeMain.h>

class ViewController;

// Whose page of posts is to be shown, and what is known of that user already.
struct UserVisit
{
    QString userId;
    HDOrgUserInfoShortDTO particularUserInfo = {};
    QString userAppId = {};
    ViewController *setUpController = nullptr; // what the reader's own page opens in place of the profile
    QColor navigationColor = {};               // when given, it becomes that of all the square's bars
};

// The screens of the square, for each other: one function a destination.
//
//   SquareRouter::push(this, SquareRouter::detailPage(post.noticeid));
namespace SquareRouter {

ViewController *userPage(const UserVisit &visit);
ViewController *detailPage(const QString &noticeId);
ViewController *photoViewer(const HDNoticeMain &notice, int photoIndex);
ViewController *publishScreen(std::function<void()> publishMessageComplete = {});
ViewController *topicPicker(std::function<void(const QString &topic)> topicPickerSelected = {});
ViewController *browser(const QString &address, const QString &titleName);

// Onto the navigation of the screen that asks. Only a screen that is on top leads on: the second half of a
// double click opens nothing.
void push(ViewController *from, ViewController *screen);

// The login, in red, over the navigation of the screen that asks.
void showLogin(ViewController *from);
// The advertising library's page, in the square's colour; for web addresses only.
void showLandingPage(ViewController *from, const QString &address, const QString &title = {});

} // namespace SquareRouter
