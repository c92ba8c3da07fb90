/*
 * Turns an article into the HTML page that readers open, or into plain text. Both ways start from
 * paragraphs(), which picks the wording. For the page, bodyOf() then escapes it, swaps its marks
 * for links and sets the pictures between the paragraphs. articlePage() puts the result and the
 * item's counts into the template by replacing named places one after the other.
 */
#include "platform/news/Pages.h"

#include "platform/accounts/People.h"
#include "platform/news/Records.h"

#include <QJsonArray>
#include <QRegularExpression>

namespace platform {

namespace {

// A diary of many years: each day has its weather and three sentences.
QStringList diary(const QJsonObject &facts)
{
    const QDate first = QDate::fromString(facts["from"].toString(), Qt::ISODate);
    QStringList days;
    for (int day = 0; day < facts["days"].toInt(); ++day) {
        QString text = first.addDays(day).toString("yyyy年M月d日，");
        // The salt gives each part of a day its own seed: day 2 uses 10, 11, 12 and 13 for
        // weather, morning, noon and evening. The factor 5 keeps the seeds of neighbouring days
        // apart.
        int salt = 0;
        for (const char *part : {"weather", "morning", "noon", "evening"}) {
            const QJsonArray choice = facts[QLatin1String(part)].toArray();
            text += choice[spread(day * 5 + salt, int(choice.size()))].toString();
            // Only the weather, at salt 0, gets its full stop here; the other parts must bring
            // their own.
            text += salt++ ? "" : "。";
        }
        days << text;
    }
    return days;
}

// What an article says: its own text, or its opening and paragraphs on its subject.
QStringList paragraphs(const Item &item)
{
    QStringList text;
    for (const QJsonValue paragraph : item.facts["text"].toArray()) text << paragraph.toString();
    if (!text.isEmpty()) return text;
    text << item.facts["summary"].toString();
    // A diary follows the summary and takes the place of the column's stock paragraphs.
    if (item.facts.contains("diary")) return text << diary(item.facts["diary"].toObject());
    const QJsonObject bodies = contentFile("news/" + item.facts["column"].toString())["bodies"].toObject();
    const QJsonArray subject = bodies[item.facts["body"].toString()].toArray();
    // Without a subject the size is zero, so spread() is not asked and the loop below does not
    // run: the summary stands alone.
    const int first = subject.isEmpty() ? 0 : spread(item.number, int(subject.size()));
    // Up to five paragraphs in a row, going round at the end: with 7 paragraphs and first 5 they
    // are 5, 6, 0, 1, 2. A shorter subject gives each paragraph once.
    for (int place = 0; place < qMin<int>(5, int(subject.size())); ++place)
        text << subject[(first + place) % subject.size()].toString();
    return text;
}

QString figure(const World &world, const Item &item, int picture)
{
    // An index past the last caption yields an empty string, and the figure then has no caption
    // element.
    const QString caption = item.facts["captions"].toArray().at(picture).toString();
    // The address stands in data-src, so a browser loads nothing until a script moves it to src.
    return u"<figure><img data-src=\"%1\" alt=\"\">%2</figure>\n"_s.arg(
        world.picture(item.scene(picture), 640, 420),
        caption.isEmpty() ? QString() : "<figcaption>" + caption.toHtmlEscaped() + "</figcaption>");
}

// The link that a mark in a text stands for: "tel 0570-6021188", "tag 老街", "link 办事指南 /guide",
// "shop 竹灯 1007", "sound tide 海浪".
QString linkOf(const World &world, const QString &kind, const QString &first, const QString &second)
{
    if (kind == "tel") return u"<a onclick=\"phone('%1')\">%1</a>"_s.arg(first);
    if (kind == "tag") return u"<a onclick=\"tag('%1')\">%1</a>"_s.arg(first);
    if (kind == "sound")
        return u"<a onclick=\"listen('%1')\">%2</a>"_s.arg(world.address("file", "/sound/" + first + ".wav"),
                                                           second);
    // For a shop the second word is the commodity's number, for any other kind left it is a path
    // on the portal; the first word is the visible text.
    const QString address = kind == "shop"
                                ? world.address("wrc", "/mobile/commodityview?commodityids=" + second)
                                : world.address("portal", second);
    return u"<a href=\"%1\">%2</a>"_s.arg(address, first);
}

QString linked(const World &world, const QString &paragraph)
{
    // Escaping must come before the links go in, or their own tags would be escaped too. The
    // square brackets of the marks pass through it unchanged.
    QString html = paragraph.toHtmlEscaped();
    static const QRegularExpression mark("\\[\\[(\\w+) (\\S+)(?: (\\S+))?\\]\\]");
    // Each replacement shifts the text behind it, so the search starts again on the changed string
    // instead of keeping old offsets.
    for (auto match = mark.match(html); match.hasMatch(); match = mark.match(html))
        html.replace(match.capturedStart(), match.capturedLength(),
                     linkOf(world, match.captured(1), match.captured(2), match.captured(3)));
    return html;
}

QString bodyOf(const World &world, const Item &item)
{
    const QStringList text = paragraphs(item);
    const int pictures = pictureCount(item);
    QString body;
    for (int place = 0; place < text.size(); ++place) {
        body += "<p>" + linked(world, text[place]) + "</p>\n";
        if (place < pictures) body += figure(world, item, place);
    }
    // Pictures that outnumber the paragraphs follow at the end: two paragraphs and four pictures
    // give text, 0, text, 1, 2, 3.
    for (int picture = int(text.size()); picture < pictures; ++picture) body += figure(world, item, picture);
    return body;
}

QString tagsOf(const Item &item)
{
    QString tags;
    for (const QString &tag : item.facts["tags"].toString().split(' ', Qt::SkipEmptyParts))
        tags += u"<span onclick=\"tag('%1')\">%1</span>"_s.arg(tag.toHtmlEscaped());
    return tags;
}

} // namespace

QString articlePage(const World &world, const Item &item, bool withPictures)
{
    // The order counts, as each replacement also searches what earlier ones put in. The text comes
    // last, so words in it that look like a place are left alone.
    const QList<QPair<QString, QString>> places{
        {"{title}", item.title().toHtmlEscaped()},
        {"{source}", writerOf(item).name().toHtmlEscaped()},
        {"{date}", item.created.toString("yyyy-MM-dd HH:mm")},
        {"{views}", QString::number(120 + spread(item.number, 9000))},
        {"{praises}", QString::number(praiseCount(world, item))},
        {"{steps}", QString::number(stepCount(world, item))},
        {"{needImage}", withPictures ? "true" : "false"},
        {"{news}", world.address("news", "")},
        {"{tags}", tagsOf(item)},
        {"{text}", bodyOf(world, item)},
    };
    // Leaving pictures out changes only {needImage}; the figures are in the body either way.
    QString page = pageTemplate("news/article");
    for (const auto &place : places) page.replace(place.first, place.second);
    return page;
}

QString plainText(const Item &item) { return item.title() + "\n\n" + paragraphs(item).join("\n\n") + '\n'; }

} // namespace platform
