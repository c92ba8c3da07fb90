/*
 * Joins a bar and a stack of child screens to one form screen. The bar's back button runs
 * backBtnClicked(), which a subclass may override, and changes in the child list are passed on as
 * coveredChanged.
 */
#include "FormScreen.h"

#include <core/state/UserControl.h>
#include <kit/screens/NavigationController.h>
#include <session/LoginAndRegister.h>

FormScreen::FormScreen(const QString &viewFile, const QString &title, const CustomNav::Button &right,
                       QObject *keeper)
    : ViewController(viewFile, keeper),
      m_nav(CustomNav::commonCustomNav(title, this, {[this] { backBtnClicked(); }}, right))
{
    setTitle(title);
    connect(childList(), &ScreenList::rowsInserted, this, &FormScreen::coveredChanged);
    connect(childList(), &ScreenList::rowsRemoved, this, &FormScreen::coveredChanged);
    connect(childList(), &ScreenList::dataChanged, this, &FormScreen::coveredChanged);
}

QColor FormScreen::faceColor()
{
    static const QHash<QString, int> themes{{u"red"_s, 1}, {u"green"_s, 2}, {u"blue"_s, 3}, {u"black"_s, 4}};
    // The custom style is the app's own.
    return UserControl::colorOfTheme(themes.value(session()->faceStyleSuffix(), UserControl::themeType()));
}

void FormScreen::backBtnClicked()
{
    // Without a navigation controller there is nothing to pop, and the screen stays.
    if (NavigationController *navigation = navigationController()) navigation->pop();
}
