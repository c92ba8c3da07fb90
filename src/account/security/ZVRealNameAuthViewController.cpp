#include "ZVRealNameAuthViewController.h"

#include <core/forms/FormScreen.h>
#include <kit/text/Base64.h>
#include <session/Endpoints.h>

ZVRealNameAuthViewController::ZVRealNameAuthViewController(const QString &soruceURL)
{
    describe({.bar = WebBar::DoneFirst,
              .color = FormScreen::faceColor(),
              .pageName = u"certification page"_s,
              .start = PageRequest{soruceURL},
              .afterLoad = [this](const QString &) { page()->scrollToTop(); }});
}

QString ZVRealNameAuthViewController::addressFor(const QString &userId)
{
    return Endpoints::base(u"cert"_s) + u"/WapPersonalCertification/Wap_Start.htm?userId="_s +
           BASE64::base64Encode(userId.toUtf8());
}
