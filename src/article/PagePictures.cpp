/*
 * Collects picture addresses from an article's markup with libxml2. find() runs imageHtml() in the
 * background on its own copy of the markup, and delivers the list to the context.
 */
#include "PagePictures.h"

#include <kit/Background.h>
#include <libxml/HTMLparser.h>
#include <libxml/xpath.h>
#include <memory>

namespace {

QString attribute(xmlNodePtr element, const char *name)
{
    // xmlGetProp() returns a copy that belongs to the caller. A missing attribute gives a null
    // string, an empty one does not.
    const std::unique_ptr<xmlChar, void (*)(void *)> value(xmlGetProp(element, BAD_CAST name), xmlFree);
    return value ? QString::fromUtf8(reinterpret_cast<const char *>(value.get())) : QString();
}

} // namespace

QStringList PagePictures::imageHtml(const QString &markup)
{
    const QByteArray text = markup.toUtf8();
    const std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)> document(
        htmlReadMemory(text.constData(), int(text.size()), nullptr, "UTF-8",
                       HTML_PARSE_RECOVER | HTML_PARSE_NOERROR | HTML_PARSE_NOWARNING | HTML_PARSE_NONET),
        xmlFreeDoc);
    if (!document) return {};
    // Declared after the document and before the result: destruction runs backwards, and both
    // refer to nodes that the document owns.
    const std::unique_ptr<xmlXPathContext, decltype(&xmlXPathFreeContext)> context(
        xmlXPathNewContext(document.get()), xmlXPathFreeContext);
    const std::unique_ptr<xmlXPathObject, decltype(&xmlXPathFreeObject)> found(
        xmlXPathEvalExpression(BAD_CAST "//img", context.get()), xmlXPathFreeObject);
    QStringList addresses;
    // XPath may report no match with a null node set.
    for (int i = 0; found && found->nodesetval && i < found->nodesetval->nodeNr; ++i) {
        const xmlNodePtr image = found->nodesetval->nodeTab[i];
        const QString address = attribute(image, "data-src");
        // Only a missing "data-src" is skipped; an empty one stays in the list and keeps its
        // number.
        if (attribute(image, "alt") != u"zv" && !address.isNull()) addresses.append(address);
    }
    return addresses;
}

void PagePictures::find(const QString &markup, QObject *context,
                        std::function<void(const QStringList &)> found)
{
    xmlInitParser(); // before two threads do it at once
    inBackground([markup] { return imageHtml(markup); }, context, std::move(found));
}
