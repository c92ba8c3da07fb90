#pragma once

#include "platform/server/World.h"

#include <QMap>
#include <QStringList>

#include <functional>
#include <optional>

namespace platform {

class Platform;

// One line that an operator typed: the arguments behind the command's name.
struct Order
{
    Platform &platform;
    World &world;
    QStringList arguments;

    QString text(int place = 0) const { return arguments.value(place); }
    // Nothing unless the argument is a whole number within these bounds.
    std::optional<qint64> number(int place, qint64 lowest, qint64 highest) const;
    template <class State>
    State &the() const
    {
        return world.the<State>();
    }
};

// The commands of all themes, and the help that names them.
class Console
{
public:
    // What a command says of its work. One that can make no sense of its arguments gives nothing, and the
    // operator reads its usage.
    using Answer = std::optional<QString>;
    using Function = std::function<Answer(const Order &)>;

    void addTheme(const QString &theme) { m_themes[theme]; }
    // The usage is the name in small letters, of one word or more, and the arguments in capitals: "push news
    // [TITLE]". Those in brackets can be left out; a last one called TITLE or TEXT is the rest of the line.
    void add(const QString &theme, const QString &usage, const QString &explanation,
             const Function &function);
    QString answer(Platform &platform, World &world, const QString &line) const;
    // Whether the line turns something on, off or over, such as "ads off".
    bool isSwitch(const QString &line) const;

private:
    struct Command
    {
        QStringList name, arguments;
        QString explanation;
        Function function;

        std::optional<QStringList> argumentsIn(const QString &line) const;
        QString help() const;
    };

    const Command *find(const QStringList &words) const;
    QString help(const QString &theme) const;
    QString themeList() const;
    QString usages(const QString &firstWord) const;

    QMap<QString, QList<Command>> m_themes;
};

// "3.3", "10.0.2"
bool isVersion(const QString &text);

} // namespace platform
