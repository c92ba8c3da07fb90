#include "ZVNaviBootViewController.h"

#include <chat/services/ZVContactsUtil.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/text/TextMeasurer.h>

void ChatBarLook::measureTitle(const QString &title)
{
    constexpr double widest = 270, widthOfLongTitles = 250, anyWidth = 10'000;
    const double needed = TextMeasurer::size(title, {.pixelSize = double(titleSize)}, anyWidth).width();
    const double width = needed > widest ? widthOfLongTitles : needed;
    titleFrame = {160 - width / 2, titleFrame.y(), width, titleFrame.height()};
}

void ChatBarLook::useConversationTitle(const QString &title)
{
    titleColor = QColor(242, 242, 242);
    titleSize = 22;
    measureTitle(title);
}

ZVNaviBootViewController::ZVNaviBootViewController(const QString &viewFile, QObject *parent)
    : ViewController(viewFile, parent)
{
}

void ZVNaviBootViewController::viewDidLoad()
{
    changeBar([](ChatBarLook &bar) { bar.color = ZVContactsUtil::shareInstance().getSkinColor(); });
}

void ZVNaviBootViewController::changeBar(const std::function<void(ChatBarLook &)> &change)
{
    const ChatBarLook before = m_bar;
    change(m_bar);
    if (m_bar != before) Q_EMIT naviBarViewChanged();
}

void ZVNaviBootViewController::backAction() { pop(true); }

void ZVNaviBootViewController::pop(bool animated)
{
    NavigationController *navigation = navigationController();
    if (!navigation || navigation->screens().size() < 2) return dismiss();
    // Not while it slides in: that is the second half of a double click on the screen before.
    if (isOnTop() && hasAppeared()) navigation->pop(animated);
}

void ZVNaviBootViewController::dismiss()
{
    ViewController *whole = navigationController();
    if (!whole) whole = this;
    if (ViewController *below = whole->parentController())
        below->removeChild(whole, ScreenList::Slide::FromRight);
    else if (PhoneWindow *window = PhoneWindow::key(); window && window->overlays().contains(whole))
        window->remove(whole, ScreenList::Slide::FromRight);
}
