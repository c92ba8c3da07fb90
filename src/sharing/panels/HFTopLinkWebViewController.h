#pragma once

#include <core/web/screen/WebScreen.h>
#include <kit/Clock.h>

// The page behind the link at the top of the share panel. It asks whether the page's host can be reached
// before each try.
class HFTopLinkWebViewController : public WebScreen
{
    Q_OBJECT
public:
    // Without colours: the theme's bar with a white title.
    HFTopLinkWebViewController(const QString &title, const QString &url, const QColor &navColor,
                               const QColor &titleColor);

    void retry() override;

Q_SIGNALS:
    // Its back button was tapped; it is still there.
    void willPop();

protected:
    void viewDidLoad() override;

private:
    void loadIfReachable(std::function<void()> otherwise);
    void leftBackClick();

    QString m_url;
    bool m_hasBegunLoading = false;
    ClockTimer m_givingUp;
};
