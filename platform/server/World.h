#pragma once

#include "platform/server/Store.h"

#include <functional>
#include <map>
#include <memory>
#include <typeindex>
#include <vector>

namespace platform {

class PushService;

// Everything the themes work with, and the place where each keeps what is its own.
class World
{
public:
    World(const QString &dataFolder, PushService &push);
    ~World();

    const QString dataFolder; // empty when nothing is to outlast the platform
    Store store;
    PushService &push;
    quint16 port = 0;

    // This platform's one object of a class, made at its first use (from the world, if it takes one).
    template <class State>
    State &the()
    {
        void *&known = m_states[typeid(State)];
        if (!known) known = m_made.emplace_back(made<State>()).get();
        return *static_cast<State *>(known);
    }
    template <class State>
    const State &the() const
    {
        return const_cast<World *>(this)->the<State>();
    }

    // "http://news.localhost:8088/…"
    QString address(const QString &host, const QString &path) const;
    QString picture(const QString &id, int width, int height) const;
    // Tells the operator something at once.
    std::function<void(const QString &)> notice;

private:
    template <class State>
    std::shared_ptr<State> made()
    {
        if constexpr (std::is_constructible_v<State, World &> && !std::is_aggregate_v<State>)
            return std::make_shared<State>(*this);
        else
            return std::make_shared<State>();
    }

    std::map<std::type_index, void *> m_states;
    std::vector<std::shared_ptr<void>> m_made; // each after those that it used when it was made
};

} // namespace platform
