/*
 * Runs searches with ICU on texts of Qt. Both functions convert the text, take the compiled
 * pattern from a cache and make a new matcher for the call. A faulty pattern is logged and matches
 * nothing.
 */
#include "Pattern.h"

#include <kit/Log.h>
#include <map>
#include <memory>
#include <unicode/regex.h>

namespace {

icu::UnicodeString unicode(const QString &text)
{
    return {reinterpret_cast<const char16_t *>(text.utf16()), int32_t(text.size())};
}

// Compiling takes longer than most searches, and the app's patterns are few. None for a faulty one.
const icu::RegexPattern *compiled(const QString &pattern)
{
    // Each thread has a cache of its own, so no lock is needed.
    thread_local std::map<QString, std::unique_ptr<icu::RegexPattern>> known;
    // A faulty pattern leaves an empty entry, so it is compiled and logged again at the next call.
    std::unique_ptr<icu::RegexPattern> &kept = known[pattern];
    UErrorCode status = U_ZERO_ERROR;
    if (!kept) kept.reset(icu::RegexPattern::compile(unicode(pattern), 0, status));
    if (U_FAILURE(status))
        qCWarning(moduleLog, "faulty pattern %s: %s", qPrintable(pattern), u_errorName(status));
    return kept.get();
}

// It only refers to the input.
std::unique_ptr<icu::RegexMatcher> matcherOf(const QString &pattern, const icu::UnicodeString &input)
{
    UErrorCode status = U_ZERO_ERROR;
    const icu::RegexPattern *known = compiled(pattern);
    return std::unique_ptr<icu::RegexMatcher>(known ? known->matcher(input, status) : nullptr);
}

} // namespace

namespace Pattern {

bool matchesWhole(const QString &pattern, const QString &text)
{
    if (text.isNull()) return false;
    // A named variable, because it has to outlive the matcher.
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
    // Once the limit is reached, the status holds an error and `find` returns false, which ends
    // the loop. The offsets count UTF-16 units, as QString does.
    while (matcher->find(status))
        found << text.mid(matcher->start(status), matcher->end(status) - matcher->start(status));
    if (U_FAILURE(status)) qCInfo(moduleLog, "the search for %s was given up", qPrintable(pattern));
    return found;
}

} // namespace Pattern
