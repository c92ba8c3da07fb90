#include "ZVRealNameAuthViewController.h"

#include <account/forms/ViewAnimationUtil.h>
#include <kit/text/Base64.h>
#include <session/Endpoints.h>

ZVRealNameAuthViewController::ZVRealNameAuthViewController(const QString &soruceURL)
    : ViewController(u"News/Account/RealNameAuthView.qml"_s), m_soruceURL(soruceURL)
{
    connect(&m_webView, &WebPage::loadFinished, this, [this](bool succeeded) {
        if (succeeded) m_webView.scrollToTop();
    });
}

QString ZVRealNameAuthViewController::addressFor(const QString &userId)
{
    return Endpoints::base(u"cert"_s) + u"/WapPersonalCertification/Wap_Start.htm?userId="_s +
           BASE64::base64Encode(userId.toUtf8());
}

void ZVRealNameAuthViewController::viewDidLoad() { m_webView.load(m_soruceURL); }

void ZVRealNameAuthViewController::finishBtnClicked()
{
    ViewAnimationUtil::childViewRemoveFormSuperView(this);
}

void ZVRealNameAuthViewController::goBack()
{
    if (m_webView.canGoBack()) m_webView.goBack();
}

void ZVRealNameAuthViewController::goForward()
{
    if (m_webView.canGoForward()) m_webView.goForward();
}
