#pragma once

#include "ZVMenu.h"

#include <core/web/screen/WebScreen.h>

// The web page of a menu entry. In the bar its back button shows only while the page can go back.
class ZVMenuCustormViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ZVMenuCustormViewController(const ZVMenu &menu);

    // Opens the entry's page where its level says, or tells that there is none.
    static void showCustomWebView(const ZVMenu &menu);

    void setBackBtn(NavPart *button) { m_backBtn = button; }

private:
    NavPart *m_backBtn = nullptr;
};
