#pragma once
#include <linux/filter.h>
#include <sys/socket.h>

// Nothing reaches this socket any more, not even a confirmation of what it has sent.
inline void Deafen(int socket) {
  sock_filter nothing{BPF_RET, 0, 0, 0};
  const sock_fprog filter{1, &nothing};
  setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter);
}
