#include "SetPayPasswordQuestionViewController.h"

SetPayPasswordQuestionViewController::SetPayPasswordQuestionViewController(const QColor &color,
                                                                           std::function<void()> leave)
    : PayBaseWebViewController(u"设置密保问题"_s, color)
{
    const AddressRule isDone{Address::pathEndsWith(u"MyOrderList"_s), AddressRule::Who::MainFrame,
                             [this](const PageNavigation &) { close(); }};
    describe(u"/PasswordProtect/Index"_s, {isDone}, std::move(leave));
}
