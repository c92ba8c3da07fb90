#pragma once

#include "ScreenList.h"
#include "Viewable.h"

#include <QRectF>

class NavigationController;
class ViewController;

// Whoever shows screens. A screen that is taken elsewhere leaves its former carrier first.
class ScreenCarrier
{
public:
    virtual ~ScreenCarrier() = default;
    virtual void letGo(ViewController *screen) = 0;
};

// A screen as a value: its title, its QML file, its behaviour, and the moments at which it is seen.
// Everything a screen does is here and runs without any window; the QML file shows it.
class ViewController : public Viewable, public ScreenCarrier
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString title READ title WRITE setTitle NOTIFY titleChanged)
    Q_PROPERTY(ScreenList *children READ childList CONSTANT)
    Q_PROPERTY(QRectF frame READ frame WRITE setFrame NOTIFY frameChanged)
    Q_PROPERTY(bool hidden READ isHidden WRITE setHidden NOTIFY hiddenChanged)
    Q_PROPERTY(bool appeared READ hasAppeared NOTIFY appearedChanged)
public:
    // The file is named by its module: "News/Article/ArticleView.qml".
    explicit ViewController(const QString &viewFile = {}, QObject *parent = nullptr);
    ~ViewController() override;

    QString title() const { return m_title; }
    void setTitle(const QString &title);

    // The place in the carrier's view; an empty frame fills it.
    QRectF frame() const { return m_frame; }
    void setFrame(const QRectF &frame);
    bool isHidden() const { return m_hidden; }
    void setHidden(bool hidden);

    // The navigation that holds this screen or one of its carriers.
    NavigationController *navigationController() const;
    ViewController *parentController() const;
    // Whether this is its navigation's topmost screen: not while it slides away, nor under one that was
    // pushed.
    bool isOnTop() const;
    // The same for a screen inside the topmost one, such as a tab of the home.
    bool isInFront() const;

    // Screens that lie over this one's view. One without a parent belongs to this screen from now on.
    void addChild(ViewController *child, ScreenList::Slide slide = ScreenList::Slide::None);
    void removeChild(ViewController *child, ScreenList::Slide slide = ScreenList::Slide::None);
    void raiseChild(ViewController *child) { m_children.raise(child); }
    QList<ViewController *> childControllers() const { return m_children.screens(); }
    ScreenList *childList() { return &m_children; }
    // Takes this screen off whatever carries it.
    void leaveCarrier();
    ScreenCarrier *carrier() const { return m_carrier; }

    // Runs viewDidLoad when it has not run yet.
    void loadView();
    bool hasAppeared() const { return m_appeared; }

    // For carriers: the screen is about to be seen or not to be seen any more, and is so now.
    void beginAppearance(bool appearing);
    void endAppearance();
    void setAppeared(bool appeared);
    // For carriers: takes the screen over, and gives it up again.
    void takenBy(ScreenCarrier *carrier, QObject *owner);
    void givenUpBy(ScreenCarrier *carrier);

    void letGo(ViewController *child) override { removeChild(child); }
    // Also those of the screens that this one shows.
    void readAhead(QQmlEngine *engine) const override;

Q_SIGNALS:
    void titleChanged();
    void frameChanged();
    void hiddenChanged();
    void appearedChanged();

protected:
    virtual void viewDidLoad() {}
    virtual void viewWillAppear() {}
    virtual void viewDidAppear() {}
    virtual void viewWillDisappear() {}
    virtual void viewDidDisappear() {}
    // The screens that are seen when this one is.
    virtual QList<ViewController *> shownScreens() const { return childControllers(); }

    void itemWanted() override { loadView(); }
    void itemMade() override { showChildren(); }

private:
    void showChildren();

    QString m_title;
    QRectF m_frame;
    bool m_hidden = false;
    bool m_loaded = false;
    bool m_appearing = false;
    bool m_appeared = false;
    ScreenCarrier *m_carrier = nullptr;
    bool m_owned = false; // by the carrier, which deletes it when it is done
    ScreenList m_children;
};
