#pragma once

#include <QJsonObject>
#include <QObject>
#include <functional>

struct HttpReply;

// What a call of the login library answered.
struct LoginLibraryReply
{
    int status = 0; // 0: no answer
    QString text;   // exactly as it was received
    QJsonObject json;

    bool isSuccess() const;
    // The service's own no. Silence, an error or a page in its place says nothing about an account.
    bool isRefusal() const;
    QString message() const;
    // The user id in the "ContextDTO" of a login reply.
    QString loginUserId() const;
};

// The one way in which the session and the account screens talk to their services: a POST of a JSON text.
struct LoginLibraryCall
{
    QString key; // of the configured address; an address of its own when it holds "://"
    QString body;
    int timeout = 15'000;
    bool withCredential = false;

    // The answer comes on the main thread, unless the receiver is gone by then.
    void send(QObject *receiver, std::function<void(const LoginLibraryReply &)> answer) const;
};
