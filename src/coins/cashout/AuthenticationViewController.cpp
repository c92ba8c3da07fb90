/*
 * Sets up a web screen for the certification page, with a bar in the coin screens' colour that
 * offers a way back and a button to close, and an alert if the page fails to load.
 */
#include "AuthenticationViewController.h"

#include "../GoldModuleCommHelp.h"

#include <core/web/CertificationPage.h>

AuthenticationViewController::AuthenticationViewController() : m_user([this] { leave(false); })
{
    CustomNav *bar =
        CustomNav::commonCustomNav({}, this, {[this] { back(); }}, {[this] { close(); }, u"关闭"_s});
    bar->setColor(GoldModuleCommHelp::shareInstance().getGMNavColor());
    // The start is a function, so the address is made from the user's id when it is called and not
    // here.
    describe({.nav = bar,
              .color = bar->color(),
              .pageName = u"certification page"_s,
              .start = [this] { return PageRequest{CertificationPage::addressFor(m_user.id())}; },
              .waiting = {WebWaiting::FirstLoad},
              .failure = {.face = WebFailure::AlertAndClose,
                          .text = u"网页加载失败"_s,
                          .title = u"提示"_s,
                          .button = u"确定"_s}});
}
