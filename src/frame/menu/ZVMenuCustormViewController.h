#pragma once

#include "ZVMenu.h"

#include <core/widgets/CustomNav.h>
#include <kit/screens/ViewController.h>
#include <kit/web/WebPage.h>

// The web page of a menu entry.
class ZVMenuCustormViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(WebPage *page READ page CONSTANT)
    Q_PROPERTY(bool overWindow READ isOverWindow CONSTANT)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY failedChanged)
public:
    explicit ZVMenuCustormViewController(const ZVMenu &menu);

    // Opens the entry's page where its level says, or tells that there is none.
    static void showCustomWebView(const ZVMenu &menu);

    // In the bar it shows only while the page can go back.
    void setBackBtn(NavPart *button) { m_backBtn = button; }

    CustomNav *nav() const { return m_nav; }
    WebPage *page() const { return m_page; }
    bool isOverWindow() const { return m_menu.isOverWindow(); }
    bool hasFailed() const { return m_failed; }
    Q_INVOKABLE void tryAgain() { m_page->load(m_menu.value); }

Q_SIGNALS:
    void failedChanged();

protected:
    void viewDidLoad() override { tryAgain(); }

private:
    void goBack();
    void close();
    void finished(bool succeeded);

    ZVMenu m_menu;
    CustomNav *m_nav;
    NavPart *m_backBtn = nullptr;
    WebPage *m_page;
    bool m_failed = false;
};
