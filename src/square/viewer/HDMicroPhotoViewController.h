#pragma once

#include <core/pictures/pager/PicturePager.h>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

struct HDNoticeMain;

// The photos of one post, one a page: page, zoom, save. Only the photo on display is fetched.
class HDMicroPhotoViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(PicturePager *pager READ pager CONSTANT)
    Q_PROPERTY(double photoTop READ photoTop CONSTANT)
    Q_PROPERTY(bool menuOpen READ isMenuOpen NOTIFY menuChanged)
public:
    // An index beyond the post's photos shows the last one.
    HDMicroPhotoViewController(const HDNoticeMain &notice, int photoIndex);

    CustomNav *nav() const { return m_nav; }
    PicturePager *pager() const { return m_pager; }
    // A photo's frame is as large as the screen, and begins this far below the bar's lower edge.
    static double photoTop() { return -30; }
    bool isMenuOpen() const { return m_menuOpen; }

    // Opens and closes the menu, for a photo that has arrived.
    void clickAddButton();
    Q_INVOKABLE void closeMenu();
    // The menu's one item: saves the photo to the album.
    Q_INVOKABLE void clickTabMenu();
    void clcikBack();

Q_SIGNALS:
    void menuChanged();

private:
    CustomNav *m_nav;
    PicturePager *m_pager = new PicturePager(this);
    int m_clipCount = 0; // taps on the menu's button since it was last closed
    bool m_menuOpen = false;
};
