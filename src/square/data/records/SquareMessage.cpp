/*
 * Recognises the square's pushes, reads their JSON body and turns it into records for the store or
 * into a short form for the list of new messages. Reading goes by the structure of the document
 * first, and the raw text is repaired only when that yields no object. From then on the members
 * are read from the body when asked for, nearly all through "Content", so that must be an object
 * by then.
 */
#include "SquareMessage.h"

#include <kit/network/WebAddress.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>
#include <session/ZVMessageEntity.h>

namespace {

// The last resort, for a body whose inner documents were put between quotation marks without being escaped.
QString stripped(QString text)
{
    // With these steps "Content":"{"Id":"7"}" becomes "Content":{"Id":"7"}, which parses. They
    // reach into people's texts as well and take their backslashes, which is why the structured
    // reading goes first.
    text.remove(u"[[\""_s).remove(u"\"]]"_s).remove(u'\\');
    return text.replace(u"\"{"_s, u"{"_s).replace(u"}\""_s, u"}"_s);
}

std::optional<QJsonObject> readByStructure(const ZVMessageEntity &push)
{
    const QJsonValue document = push.msgBodyArr.isObject() ? push.msgBodyArr : push.document();
    if (!document.isObject()) return {};
    QJsonObject body = document.toObject();
    // "Content" may be a text that holds a document of its own. It is replaced by the parsed
    // object so that `text` can look members up in it; what does not parse to an object stays as
    // it came.
    const QJsonValue content = PushJson::parsed(body.value(u"Content").toString());
    if (content.isObject()) body.insert(u"Content", content);
    return body;
}

} // namespace

std::optional<SquareMessage> SquareMessage::of(const ZVMessageEntity &push)
{
    if (push.cmd != u"PUSH_MSG" || push.xns != u"XNS_CLIENT_MSG" || push.msgtype != u"SQUARE_MSG") return {};
    if (const auto body = readByStructure(push)) return SquareMessage{*body};
    const QJsonValue body = PushJson::parsed(stripped(push.msg));
    return body.isObject() ? std::optional(SquareMessage{body.toObject()}) : std::nullopt;
}

QString SquareMessage::text(QStringView key) const { return Values::text(body[u"Content"][key]); }

// Numbers outside `Type` come through unchanged, so a caller has to expect others than 1 and 2.
qint64 SquareMessage::type() const { return Values::integer(text(u"MessageType")); }

QString SquareMessage::icon() const
{
    return WebAddress::isWeb(text(u"UserIcon")) ? text(u"UserIcon") : QString();
}

SquareMessage SquareMessage::asListed() const
{
    // Without this return, the insertion below would give a body that has no such object an empty
    // "Content".
    if (!body[u"Content"].isObject()) return *this;
    QJsonObject content = body[u"Content"].toObject();
    // A null has no string, so it takes the default and becomes an empty text. Numbers, flags and
    // nested values stay as they are.
    for (QJsonValueRef value : content)
        if (value.isNull() || value.isString()) value = TextCut::forLines(value.toString(u""_s));
    SquareMessage message = *this;
    message.body.insert(u"Content", content);
    return message;
}

HDCSquareComment SquareMessage::comment() const
{
    // The comment's id stands in the body itself, beside "Content", whereas `support` takes the
    // praise's id from inside "Content".
    return {.commentId = Values::text(body[u"Id"]),
            .kQSInfoId = postId(),
            .userId = text(u"UserId"),
            .userName = text(u"UserName"),
            .userIcon = text(u"UserIcon"),
            .cometUserId = text(u"CometUserId"),
            .cometContent = text(u"CometContent"),
            .cometAudio = text(u"CometAudio"),
            .subTime = text(u"SubTime"),
            .appId = text(u"AppId"),
            .isoPackage = text(u"IsoPackage"),
            .androidPackage = text(u"AndroidPackage"),
            .appName = text(u"AppName"),
            .appDownloadUrl = text(u"AppDownloadUrl"),
            .appType = Values::int32(text(u"AppType"))};
}

HDCSquareSupport SquareMessage::support() const
{
    // A praise has no appDownloadUrl member, so the address goes into androidUrl. It is also
    // marked invalid = 1, while a pushed comment keeps 0.
    return {.supportId = text(u"Id"),
            .kQSInfoId = postId(),
            .userId = text(u"UserId"),
            .userName = text(u"UserName"),
            .userIcon = text(u"UserIcon"),
            .cometUserId = text(u"CometUserId"),
            .subTime = text(u"SubTime"),
            .appId = text(u"AppId"),
            .appName = text(u"AppName"),
            .isoPackage = text(u"IsoPackage"),
            .androidPackage = text(u"AndroidPackage"),
            .androidUrl = text(u"AppDownloadUrl"),
            .appType = Values::int32(text(u"AppType")),
            .invalid = 1};
}
