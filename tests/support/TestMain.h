#pragma once

#include <QObject>
#include <QTest>
#include <functional>
#include <memory>

// Runs a test class in an empty home folder, without a display, a key store or anything that leaves the
// machine.
int runTest(int argc, char **argv, const std::function<std::unique_ptr<QObject>()> &make);

#define NEWS_TEST(Class)                                                                                     \
    int main(int argc, char **argv)                                                                          \
    {                                                                                                        \
        return runTest(argc, argv, [] { return std::make_unique<Class>(); });                                \
    }
