// `crashing_app WAY` installs the crash recorder for the user "u%1<tab>" and then goes wrong in that way.
#include <QCoreApplication>
#include <QMap>
#include <barrier>
#include <behaviour/SMDCUtil.h>
#include <behaviour/crash/UncaughtExceptionHandler.h>
#include <cerrno>
#include <csignal>
#include <sys/mman.h>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

extern "C" [[gnu::noinline]] void writeToForbiddenPage()
{
    *static_cast<volatile char *>(mmap(nullptr, 1, PROT_NONE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0)) = 1;
}

namespace {

void breakPipes(int times)
{
    int ends[2];
    if (pipe(ends) != 0 || close(ends[0]) != 0) std::_Exit(2);
    while (times-- > 0)
        if (write(ends[1], "a", 1) != -1 || errno != EPIPE) std::_Exit(3);
}

void breakPipesTogether()
{
    std::barrier together(8);
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < 8; ++thread)
        threads.emplace_back([&] {
            together.arrive_and_wait();
            breakPipes(1);
        });
}

} // namespace

int main(int argc, char **argv)
{
    const rlimit noCore{};
    setrlimit(RLIMIT_CORE, &noCore);
    const QCoreApplication application(argc, argv);
    InstallUncaughtExceptionHandler();
    SMDCUtil::SetApplicationID(u"app"_s);
    SMDCUtil::SetUserID(u"u%1\t"_s);
    SMDCUtil::SetUserType(u"1"_s);
    const QMap<QByteArray, void (*)()> ways{
        {"fault", writeToForbiddenPage},
        {"thread", [] { std::thread(writeToForbiddenPage).join(); }},
        {"signal", [] { kill(getpid(), SIGFPE); }},
        {"exception", [] { throw std::runtime_error("a \"b\\\"\n%41"); }},
        {"number", [] { throw 7; }},
        {"pipe", [] { breakPipes(1); }},
        {"together", breakPipesTogether},
        {"eleventh", [] { breakPipes(10), writeToForbiddenPage(); }},
        {"taken over",
         [] { std::signal(SIGPIPE, SIG_IGN), InstallUncaughtExceptionHandler(), breakPipes(1); }},
    };
    ways.value(argv[1])();
    return 0;
}
