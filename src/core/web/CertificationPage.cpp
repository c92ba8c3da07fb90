#include "CertificationPage.h"

#include <kit/text/Base64.h>
#include <session/Endpoints.h>

CertificationPage::CertificationPage(const QString &soruceURL, const QColor &color)
{
    describe({.bar = WebBar::DoneFirst,
              .color = color,
              .pageName = u"certification page"_s,
              .start = PageRequest{soruceURL},
              .afterLoad = [this](const QString &) { page()->scrollToTop(); }});
}

QString CertificationPage::addressFor(const QString &userId)
{
    return Endpoints::base(u"cert"_s) + u"/WapPersonalCertification/Wap_Start.htm?userId="_s +
           BASE64::base64Encode(userId.toUtf8());
}
