#pragma once

#include <QImage>
#include <core/records/people/UserMessage.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// The user's photo, nickname, sex and signature. A photo or a sex shows as soon as it is chosen, and stays on
// this screen whatever the service says.
class UserInfomationViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QString photo READ photo NOTIFY changed)
    // A QImage that lies over the stored photo; null until one is chosen.
    Q_PROPERTY(QVariant chosenPhoto READ chosenPhoto NOTIFY changed)
    Q_PROPERTY(QString nickName READ nickName NOTIFY changed)
    Q_PROPERTY(QString sexText READ sexText NOTIFY changed)
    Q_PROPERTY(QString sexPicture READ sexPicture NOTIFY changed)
    Q_PROPERTY(QString signature READ signature NOTIFY changed)
public:
    UserInfomationViewController();

    CustomNav *nav() const { return m_nav; }
    QString photo() const { return m_userInfo.userHeadUrl; }
    QVariant chosenPhoto() const { return m_chosenPhoto; }
    QString nickName() const { return m_userInfo.userName.simplified(); }
    QString sexText() const { return isWoman() ? u"女"_s : u"男"_s; }
    QString sexPicture() const { return isWoman() ? u"woman-ico"_s : u"man-ico"_s; }
    QString signature() const { return m_userInfo.persionalized; }

    Q_INVOKABLE void selectHeadImage();
    Q_INVOKABLE void changeNickName();
    Q_INVOKABLE void selectUserSex();
    // Leads to the page for a new signature.
    Q_INVOKABLE void changeUserMark();
    // Sends the picture as the user's new photo.
    void selectPicture(const QImage &picture);
    void goBack();

Q_SIGNALS:
    void changed();
    // For the opener, which shows the profile too: the reader goes back.
    void leaving();

protected:
    void viewWillAppear() override { followUser(); }

private:
    bool isWoman() const;
    void followUser();
    void showProfile();
    void changeSex(int sexNum);

    CustomNav *m_nav;
    QString m_userId;
    UserMessage m_userInfo;
    QImage m_chosenPhoto;
    int m_sexMark = 0; // the one that was chosen here
};
