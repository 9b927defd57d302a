// A child for trying out how Vebo treats its children: does what its arguments say, in their order.

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

#include <unistd.h>

namespace {

// Carries out its arguments as steps: main walks the words once from left to right, and a step
// that needs a value takes the next word too. What one step changes in the process, such as an
// ignored signal or a closed output, holds for those after it. An unknown word ends the run with
// status 2, after the earlier steps have been done.
const char usage[] = R"(fake-child WORD…
  print TEXT     to standard output, followed by a line feed
  piece TEXT     the same without a line feed
  error TEXT     to standard error
  many BYTES     that many bytes without a line feed, to both outputs
  echo           what it reads, line by line, until end of file
  wait SECONDS
  stubborn       ignores being asked to terminate from now on
  close          closes its outputs
  grandchild     leaves a child of its own behind, which keeps the outputs open, and prints its id
  apart          the same, in a process group of its own
  exit STATUS
)";

// A pipe may take less than it is offered, so this repeats until the count is used up: 100000
// bytes go as 65536 and then 34464 if each write is taken whole.
void writeMany(int file, size_t count) {
    const std::string piece(1 << 16, 'x');
    while (count > 0) {
        const ssize_t written = write(file, piece.data(), std::min(count, piece.size()));
        if (written <= 0)
            std::exit(1);
        count -= size_t(written);
    }
}

// The child inherits the open outputs and, after "stubborn", the ignored SIGTERM. It leaves with
// _exit, so it never goes on with the steps in main.
pid_t leaveGrandchild() {
    const pid_t grandchild = fork();
    if (grandchild == 0) {
        sleep(60);
        _exit(0);
    }
    return grandchild;
}

} // namespace

int main(int count, char **words) {
    // Without a buffer a piece is out at once, even with no line feed.
    std::setvbuf(stdout, nullptr, _IONBF, 0);
    if (count < 2)
        return std::fputs(usage, stderr), 2;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        // Moves the loop past the value, so that it isn't taken for a step. A missing value counts
        // as empty text.
        const auto next = [&] { return i + 1 < count ? words[++i] : ""; };
        if (word == "print")
            std::printf("%s\n", next());
        else if (word == "piece")
            std::printf("%s", next());
        else if (word == "error")
            std::fprintf(stderr, "%s\n", next());
        else if (word == "many") {
            const size_t bytes = std::strtoul(next(), nullptr, 10);
            writeMany(STDERR_FILENO, bytes);
            writeMany(STDOUT_FILENO, bytes);
        } else if (word == "echo")
            for (char line[4096]; std::fgets(line, sizeof line, stdin);)
                std::fputs(line, stdout);
        else if (word == "wait")
            usleep(useconds_t(std::strtod(next(), nullptr) * 1e6));
        else if (word == "stubborn")
            std::signal(SIGTERM, SIG_IGN);
        else if (word == "close") {
            close(STDOUT_FILENO);
            close(STDERR_FILENO);
        } else if (word == "grandchild")
            std::printf("%d\n", leaveGrandchild());
        else if (word == "apart") {
            // The id is printed after the move, so whoever reads it finds the process in its own
            // group.
            const pid_t grandchild = leaveGrandchild();
            setpgid(grandchild, grandchild);
            std::printf("%d\n", grandchild);
        } else if (word == "exit")
            return std::atoi(next());
        else
            return std::fputs(usage, stderr), 2;
    }
}
