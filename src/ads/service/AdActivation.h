#pragma once

#include <QString>

class JsonText;

// The places of advertisements, as the service numbers them.
namespace AdType {

inline constexpr QLatin1StringView launch{"0"};
inline constexpr QLatin1StringView carousel{"1"};
inline constexpr QLatin1StringView content{"2"}; // text links, and the rows under an article
inline constexpr QLatin1StringView stream{"22"};
inline constexpr QLatin1StringView wholeColumn{"23"};

} // namespace AdType

// Who sees or taps an advertisement.
struct AdReader
{
    static AdReader ofSession();
    bool isPresentUser() const;

    QString userID;
    QString isAnon;      // "true" or "false"
    QString authContent; // the session's credential
};

// One report: a reader has seen an advertisement, or has tapped it.
struct AdActivation
{
    static AdActivation impression(const QString &ADId, const QString &ADType, const AdReader &reader);
    static AdActivation click(const QString &ADId, const QString &ADType, const AdReader &reader,
                              const QString &authorId = u"null"_s);

    // No text that the service needs is absent.
    bool isComplete() const;
    JsonText json() const;

    QString ADId;
    QString activateType; // "0" seen, "1" tapped
    QString appId;
    QString authorId;
    QString ADType;
    AdReader reader;
};
