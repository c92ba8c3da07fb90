#pragma once

#include <QColor>
#include <QObject>
#include <QPointer>

class HDMicroshareViewController;
class NavigationController;
class ViewController;
enum class MenuLevel;

// The square's facade: what its host has set for all of its screens, and the ways in.
class HDSquare : public QObject
{
    Q_OBJECT
public:
    static HDSquare &sharedHDSquare();

    // Of every bar: `nav->setColor(HDSquare::sharedHDSquare().getNavColor())`. Invalid until it is set, which
    // a bar takes for the theme's colour.
    QColor getNavColor() const { return m_colorForNav; }
    void setNavColor(const QColor &color) { m_colorForNav = color; }
    QString getLevel() const { return m_strLevel; }
    void setLevel(int level) { m_strLevel = QString::number(level); }

    // A new feed for an entry of the main menu, in the theme's colour.
    ViewController *feedForMenu(const QString &title, MenuLevel level);

    // For a host without a menu: one feed, which is made when it is first asked for and then kept.
    HDMicroshareViewController *principalController();
    void setPrincipalController(HDMicroshareViewController *feed);
    void pushMicroshareOnParentController(NavigationController *parent);
    void presentMicroshareOnParentController(ViewController *parent);

    // Where the reader changes the own profile: the screen that was set, else a new one of the app's.
    ViewController *ownerViewController() const;
    void setOwonInfoViewController(ViewController *screen);
    // A new page with the reader's own posts.
    ViewController *getOwnInfoViewController() const;

    void pushPrivatePageOnParentController(NavigationController *parent, ViewController *setUpController,
                                           const QString &userId) const;
    void pushTopicPickerController(NavigationController *parent) const;

private:
    HDSquare() = default;
    void keep(QPointer<ViewController> &place, ViewController *screen);

    QColor m_colorForNav;
    QString m_strLevel;
    QPointer<ViewController> m_ownerViewController;
    QPointer<ViewController> m_principalController;
};
