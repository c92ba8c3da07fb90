#pragma once

#include <QHash>
#include <QString>
#include <functional>
#include <memory>

class QObject;
struct BSAPIResponse;

// Turns a long address into a link that the platform can count: the share service's, or else a short link to
// the platform's redirection. Copies know the same links, so a question can outlast the screen that asked it.
class ShareLinks
{
public:
    enum class Memory {
        // For a screen whose content changes: the share service is asked each time, and a short link serves
        // again only for the same address.
        ByAddress,
        // For a screen that always shares the same: a target keeps the link that it has got.
        ByTarget,
    };
    struct Subject
    {
        QString longUrl;
        QString content;
        QString userId;
    };
    // An empty text when no link could be had.
    using Answer = std::function<void(const QString &link)>;

    explicit ShareLinks(Memory memory) : m_memory(memory) {}

    // A known link is answered at once.
    void forTarget(const QString &targetKey, const Subject &subject, QObject *context, Answer answer) const;
    // Never fails: without the share service it is the redirection itself.
    void forSquare(const Subject &subject, QObject *context, Answer answer) const;

    // What the short-link service has answered; empty unless that is a web address.
    static QString shortLinkIn(const BSAPIResponse &response);
    // The alert for a share that found no link.
    static void sayNoLink();

private:
    struct Known
    {
        QHash<QString, QString> shareLinks;
        QHash<QString, QString> shortLinks;
    };

    void shareLink(const QString &targetKey, const Subject &subject, QObject *context, Answer answer) const;
    void shortLink(const QString &targetKey, const QString &longUrl, QObject *context, Answer answer) const;

    Memory m_memory;
    std::shared_ptr<Known> m_known = std::make_shared<Known>();
};
