#!/bin/bash
# Stands in for a shell: it writes all input to a file that is named after its process id, and ends on SIGTERM.
for argument in "$@"; do
  case "$argument" in -*c) exec /bin/bash "$@" ;; esac
done
mkdir -p "$HOME/typed"
stty raw -echo
for line in $(seq 60); do printf 'Line %s, with some words to scroll over\r\n' "$line"; done
cat <&0 >"$HOME/typed/$$" &
trap 'kill $!; exit 0' TERM
wait
