#pragma once

#include <QCoreApplication>
#include <utility>

// A class with one object, made at its first use, that ends before the application object does.
template <typename Class>
class OnePerStart
{
public:
    static Class &shareInstance()
    {
        if (!s_instance) {
            s_instance = new Class;
            qAddPostRoutine(forgetInstance);
        }
        return *s_instance;
    }
    // Tests start the app again in the same process, and in another home folder.
    static void forgetInstance() { delete std::exchange(s_instance, nullptr); }

private:
    static inline Class *s_instance = nullptr;
};
