#include "engine/data/Disk.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

namespace engine {

ssize_t Disk::Write(int file, const char* bytes, std::size_t count) { return write(file, bytes, count); }

int Disk::Sync(int file) { return fsync(file); }

int Disk::Rename(const char* from, const char* to, bool replace) {
    return renameat2(AT_FDCWD, from, AT_FDCWD, to, replace ? 0 : RENAME_NOREPLACE);
}

}  // namespace engine
