/*
 * Passes the command line on and returns the result as exit code.
 */
#include "application.h"

int main(int argc, char **argv) {
    return vebo::Application::run(argc, argv);
}
