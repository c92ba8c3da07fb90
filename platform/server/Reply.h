#pragma once

#include <QByteArray>
#include <QJsonArray>
#include <QJsonObject>
#include <QList>
#include <QPair>

#include <optional>

namespace platform {

// What a service function answers. JSON values turn into one by themselves.
struct Reply
{
    int status = 200;
    QByteArray body;
    QByteArray type = "application/json; charset=utf-8";
    QList<QPair<QByteArray, QByteArray>> headers = {};
    bool isLate = false; // leaves when Web::sendLateAnswers() says so

    Reply(const QJsonObject &object);
    Reply(const QJsonArray &array);
    Reply(int status, const QByteArray &body, const QByteArray &type) : status(status), body(body), type(type)
    {
    }

    static Reply page(const QString &html) { return {200, html.toUtf8(), "text/html; charset=utf-8"}; }
    static Reply plain(const QByteArray &text) { return {200, text, "application/json; charset=utf-8"}; }
    // A bare JSON string, its slashes escaped as the services write them.
    static Reply text(const QString &text);
    // Leads a page on to another address.
    static Reply redirect(const QString &address);
    // A refusal with a status of its own.
    static Reply error(int status, const QString &message);

    // The message (it can be empty) when this reply says no.
    std::optional<QString> refusal() const;
};

// {"IsSuccess": true, "Message": ""} and what else the function has to say.
QJsonObject done(const QJsonObject &members = {});
QJsonObject data(const QJsonValue &data);
QJsonObject refused(const QString &message);

} // namespace platform
