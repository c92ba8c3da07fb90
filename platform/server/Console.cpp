/*
 * Finds the command that an operator's line names, cuts the rest into arguments and runs it, or
 * answers with help. find() picks the command by its leading words, argumentsIn() fits the rest to
 * the declared arguments, and if either that or the command's function yields nothing, the
 * operator reads the usage. add() must have filled m_themes before; find() returns pointers into
 * it.
 */
#include "platform/server/Console.h"

#include <QRegularExpression>

#include <algorithm>

namespace platform {

namespace {

constexpr int usageWidth = 30, themeWidth = 12;

} // namespace

std::optional<qint64> Order::number(int place, qint64 lowest, qint64 highest) const
{
    // A missing argument reads as "", which is no number, so it gives nothing just as a value out
    // of bounds does.
    bool isNumber = false;
    const qint64 number = text(place).toLongLong(&isNumber);
    return isNumber && lowest <= number && number <= highest ? std::optional(number) : std::nullopt;
}

bool isVersion(const QString &text)
{
    static const QRegularExpression version("^\\d+(\\.\\d+)*$");
    return version.match(text).hasMatch();
}

std::optional<QStringList> Console::Command::argumentsIn(const QString &line) const
{
    static const QStringList rests{"TITLE", "[TITLE]", "TEXT", "[TEXT]"};
    QStringList given = line.split(' ', Qt::SkipEmptyParts).mid(name.size());
    // Arguments with a bracket may be missing: "fail FUNCTION WHAT [TIMES]" has three, one of them
    // in brackets, so two words are enough.
    if (given.size() < arguments.size() - arguments.filter("[").size()) return std::nullopt;
    if (given.size() <= arguments.size()) return given;
    if (arguments.isEmpty() || !rests.contains(arguments.last())) return std::nullopt;
    // The last argument is cut from the line itself, not joined from the words, so that runs of
    // spaces inside it survive. For "push news [TITLE]" the name takes two words and no other
    // argument comes first, so the title starts at word 2, counted from 0.
    given.resize(arguments.size() - 1);
    return given << line.section(' ', name.size() + given.size(), -1, QString::SectionSkipEmpty).trimmed();
}

QString Console::Command::help() const
{
    // The usage is padded to 29 and a space follows, so a longer one still stands apart from its
    // explanation. Further lines of the explanation are indented to the same column.
    return (name + arguments).join(' ').leftJustified(usageWidth - 1) + ' ' +
           QString(explanation).replace('\n', '\n' + QString(usageWidth, ' '));
}

void Console::add(const QString &theme, const QString &usage, const QString &explanation,
                  const Function &function)
{
    Command command{{}, {}, explanation, function};
    for (const QString &word : usage.split(' '))
        (word[0].isLower() ? command.name : command.arguments) << word;
    // find() also returns a command whose shorter name merely begins this one: "push" does not
    // stand in the way of "push news". An equal name ends the program.
    if (const Command *other = find(command.name); other && other->name == command.name)
        qFatal("platform: the command %s stands twice", qUtf8Printable(usage));
    m_themes[theme] << command;
}

// The command with the longest name among those with which the words begin.
const Console::Command *Console::find(const QStringList &words) const
{
    const Command *found = nullptr;
    for (const QList<Command> &commands : m_themes)
        for (const Command &command : commands)
            if (words.mid(0, command.name.size()) == command.name &&
                (!found || found->name.size() < command.name.size()))
                found = &command;
    return found;
}

QString Console::answer(Platform &platform, World &world, const QString &line) const
{
    const QStringList words = line.split(' ', Qt::SkipEmptyParts);
    if (words.isEmpty() || words.first() == "help") return help(words.value(1));
    const Command *command = find(words);
    if (!command) return usages(words.first());
    const auto arguments = command->argumentsIn(line);
    // The function does not run when the arguments do not fit.
    const Answer answer = arguments ? command->function({platform, world, *arguments}) : std::nullopt;
    return answer.value_or("usage:\n" + command->help());
}

bool Console::isSwitch(const QString &line) const
{
    const QStringList words = line.split(' ', Qt::SkipEmptyParts);
    const Command *command = words.size() > 1 ? find(words) : nullptr;
    // Nothing may follow the name, and a name of one word, such as "heal", does not count.
    return command && command->name == words;
}

QString Console::help(const QString &theme) const
{
    if (!m_themes.contains(theme)) return themeList();
    QStringList lines;
    for (const Command &command : m_themes.value(theme)) lines << command.help();
    return lines.isEmpty() ? theme + " has no commands" : lines.join('\n');
}

QString Console::themeList() const
{
    QStringList lines{"help THEME explains the commands of one of these themes:"};
    for (const auto &[theme, commands] : m_themes.asKeyValueRange()) {
        QStringList names;
        for (const Command &command : commands) names << command.name.first();
        // Commands that share their first word, such as "push news" and another "push", are named
        // once.
        names.removeDuplicates();
        lines << QString(theme.leftJustified(themeWidth) + names.join(", ")).trimmed();
    }
    return lines.join('\n');
}

// "push" alone names what can be pushed, in whichever theme.
QString Console::usages(const QString &firstWord) const
{
    QStringList lines;
    for (const QList<Command> &commands : m_themes)
        for (const Command &command : commands)
            if (command.name.first() == firstWord) lines << command.help();
    return lines.isEmpty() ? "unknown: " + firstWord + " (help names all commands)"
                           : "usage:\n" + lines.join('\n');
}

} // namespace platform
