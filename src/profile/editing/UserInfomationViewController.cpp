/*
 * Shows the stored profile with the photo and sex that were chosen here laid over it. Choices are
 * displayed first and then handed to ProfileSaves, while nickname and signature are written on a
 * page of their own. A refresh notification, a change of user and each appearance of the screen
 * lead to showProfile(), which reads the profile again.
 */
#include "UserInfomationViewController.h"

#include "EditUserInfoViewController.h"
#include "ProfileSaves.h"

#include <core/pictures/album/SquarePhoto.h>
#include <core/state/Notifications.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Clock.h>
#include <kit/NotificationCenter.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>

namespace {

constexpr int woman = 1, man = 2;

} // namespace

UserInfomationViewController::UserInfomationViewController()
    : ViewController(u"News/Profile/UserInfomationView.qml"_s),
      m_nav(CustomNav::moreDetailCustomNav(u"个人信息"_s, this, u"top-fanhuinew"_s, [this] { goBack(); }))
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::refreshUserInformation, this,
                   [this](const Notification &) { showProfile(); });
    PresentUser::follow(this, [this] { followUser(); });
}

bool UserInfomationViewController::isWoman() const
{
    // A sex chosen here wins over the stored one: with 1 stored and 2 chosen it is a man. Any
    // number but 1 shows as a man, also 0.
    return (m_sexMark != 0 ? m_sexMark : m_userInfo.sexNum) == woman;
}

void UserInfomationViewController::followUser()
{
    constexpr int moment = 200; // milliseconds
    showProfile();
    // By the time the delay is over the reader may have left; goBack() does nothing unless this
    // screen is on top.
    if (!UserControl::hasCerUserLogin()) Clock::after(moment, this, [this] { goBack(); });
}

void UserInfomationViewController::showProfile()
{
    // The exchange keeps the new id and compares the former one with it. For another user the
    // choices are dropped, so that nobody sees the photo or sex that someone else chose.
    if (std::exchange(m_userId, UserControl::userId()) != UserControl::userId()) {
        m_chosenPhoto = {};
        m_sexMark = 0;
    }
    m_userInfo = UserControl::profileOfCurrentUser();
    Q_EMIT changed();
}

void UserInfomationViewController::goBack()
{
    NavigationController *navigation = navigationController();
    if (!isOnTop()) return;
    // Emitted before the pop, so the opener hears of it while this screen is still in place.
    Q_EMIT leaving();
    navigation->pop();
}

void UserInfomationViewController::changeNickName()
{
    navigationController()->push(new EditUserInfoViewController(true));
}

void UserInfomationViewController::changeUserMark()
{
    navigationController()->push(new EditUserInfoViewController(false));
}

void UserInfomationViewController::selectHeadImage()
{
    // The id is the one from when the sheet was opened, so a photo picked before a change of user
    // is not sent for the new one.
    const auto picked = [this, userId = m_userId](const QImage &square) {
        if (userId == UserControl::userId()) selectPicture(square);
    };
    Alert::showSheet(u"选择头像"_s, {u"拍照"_s, u"从相册选取"_s, u"取消"_s}, this,
                     [this, picked](int button) {
                         if (button == 0) SquarePhoto::fromCamera(this, picked);
                         if (button == 1) SquarePhoto::fromAlbum(this, picked);
                     });
}

void UserInfomationViewController::selectPicture(const QImage &picture)
{
    if (picture.isNull()) return Toasts::displayHudError(u"图片选择失败"_s);
    // Comes before the photo is shown, so that without a network the old one stays in view.
    if (!ProfileSaves::hasNetwork()) return;
    m_chosenPhoto = picture;
    Q_EMIT changed();
    ProfileSaves::instance().save(
        {.field = ProfileEdit::Photo, .userId = m_userId, .photo = picture, .sexText = sexText()});
}

void UserInfomationViewController::selectUserSex()
{
    Alert::showSheet(u"选择性别"_s, {u"男"_s, u"女"_s, u"取消"_s}, this, [this](int button) {
        if (!ProfileSaves::hasNetwork()) return;
        // The buttons do not follow the numbers: button 0 is man, which is 2, and button 1 is
        // woman, which is 1.
        if (button == 0) changeSex(man);
        if (button == 1) changeSex(woman);
    });
}

void UserInfomationViewController::changeSex(int sexNum)
{
    m_sexMark = sexNum;
    Q_EMIT changed();
    ProfileSaves::instance().save({.field = ProfileEdit::Sex, .userId = m_userId, .sexNum = sexNum});
}
