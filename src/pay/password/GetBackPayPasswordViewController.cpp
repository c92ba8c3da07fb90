#include "GetBackPayPasswordViewController.h"

#include "GetBackPasswordWithUsViewController.h"

namespace {

const QString answerTitle = u"回答密保问题"_s;

} // namespace

GetBackPayPasswordViewController::GetBackPayPasswordViewController(const QColor &color)
    : PayBaseWebViewController(answerTitle, color)
{
    describeAnswers(
        [color](ViewController *backTo) { return new GetBackPasswordWithUsViewController(color, backTo); });
}

LoginGetBackPayPass::LoginGetBackPayPass() : LoginPayBaseWebView(answerTitle)
{
    describeAnswers([](ViewController *) { return new LoginGetBackPassword; });
}
