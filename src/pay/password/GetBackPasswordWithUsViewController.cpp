#include "GetBackPasswordWithUsViewController.h"

#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>

namespace {

constexpr int belowBar = 64, withRoom = 104;

} // namespace

CustomerServiceNotice::CustomerServiceNotice(const QColor &color, int boxTop)
    : FormScreen(u"News/Pay/CustomerServiceView.qml"_s, u"提示"_s), m_boxTop(boxTop)
{
    nav()->setColor(color);
}

QString CustomerServiceNotice::text()
{
    return u"您还没有设置过交易密保问题，或忘记密保答案，请联系我们的客服，申请重置交易密码。客服将在48小时处理。\n联系电话:"_s +
           Bundle::infoText(u"CustomerServicePhone"_s);
}

GetBackPasswordWithUsViewController::GetBackPasswordWithUsViewController(const QColor &color,
                                                                         ViewController *backTo)
    : CustomerServiceNotice(color, withRoom), m_backToViewController(backTo)
{
}

void GetBackPasswordWithUsViewController::backClick()
{
    if (!isOnTop()) return;
    const bool canReturn = navigationController()->screens().contains(m_backToViewController.data());
    canReturn ? navigationController()->popTo(m_backToViewController) : navigationController()->pop();
}

LoginGetBackPassword::LoginGetBackPassword() : CustomerServiceNotice(faceColor(), belowBar) {}

void LoginGetBackPassword::backClick()
{
    ViewController *recovery = navigationController();
    if (ViewController *below = recovery ? recovery->parentController() : nullptr)
        below->removeChild(recovery, ScreenList::Slide::FromRight);
}
