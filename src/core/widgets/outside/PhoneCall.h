#pragma once

#include <kit/web/WebPage.h>

// Calls a number that a page names, after asking the reader.
namespace PhoneCall {

// Only its digits and these signs are kept of the text; without a digit nothing happens, nor while the reader
// is being asked about a number.
void callPhone(const QString &phoneNum, QStringView keptSigns = u"+*#,");

// For pages that have ordinary telephone links.
WebPage::Rule rule();

} // namespace PhoneCall
