#include "Pattern.h"

#include <kit/Log.h>
#include <memory>
#include <unicode/regex.h>

namespace {

icu::UnicodeString unicode(const QString &text)
{
    return {reinterpret_cast<const char16_t *>(text.utf16()), int32_t(text.size())};
}

// It only refers to the input. None for a faulty pattern.
std::unique_ptr<icu::RegexMatcher> matcherOf(const QString &pattern, const icu::UnicodeString &input)
{
    UErrorCode status = U_ZERO_ERROR;
    auto matcher = std::make_unique<icu::RegexMatcher>(unicode(pattern), input, 0, status);
    if (U_SUCCESS(status)) return matcher;
    qCWarning(moduleLog, "faulty pattern %s: %s", qPrintable(pattern), u_errorName(status));
    return nullptr;
}

} // namespace

namespace Pattern {

bool matchesWhole(const QString &pattern, const QString &text)
{
    if (text.isNull()) return false;
    const icu::UnicodeString input = unicode(text);
    const auto matcher = matcherOf(pattern, input);
    UErrorCode status = U_ZERO_ERROR;
    return matcher && matcher->matches(status);
}

QStringList matches(const QString &pattern, const QString &text)
{
    constexpr int mostWork = 300; // in ten thousands of steps, the same on every machine
    const icu::UnicodeString input = unicode(text);
    const auto matcher = matcherOf(pattern, input);
    if (!matcher) return {};
    UErrorCode status = U_ZERO_ERROR;
    matcher->setTimeLimit(mostWork, status);
    QStringList found;
    while (matcher->find(status))
        found << text.mid(matcher->start(status), matcher->end(status) - matcher->start(status));
    if (U_FAILURE(status)) qCInfo(moduleLog, "the search for %s was given up", qPrintable(pattern));
    return found;
}

} // namespace Pattern
