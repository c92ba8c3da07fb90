/*
 * Sets up a web screen that loads the given address and scrolls to the top after loading, and
 * builds a user's certification address from a template.
 */
#include "CertificationPage.h"

#include <kit/text/Base64.h>
#include <session/ServiceLibrary.h>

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
    // The id's UTF-8 bytes go in as Base64 wherever the template has %@.
    return ServiceLibraries::coins.getURLAddressByKey(u"PersonalCertificationURL"_s)
        .replace(u"%@"_s, BASE64::base64Encode(userId.toUtf8()));
}
