# Zsh begins in this directory and not in the user's own, to which it goes on from here.
if [[ -n $LUMIO_ZDOTDIR ]]; then
  ZDOTDIR=$LUMIO_ZDOTDIR
else
  unset ZDOTDIR
fi
# Due at once, so when all start files have been read.
zmodload zsh/sched
sched +0:00 'export KUBECONFIG=$LUMIO_KUBECONFIG; unset LUMIO_KUBECONFIG LUMIO_ZDOTDIR'
[[ -r ${ZDOTDIR:-$HOME}/.zshenv ]] && source ${ZDOTDIR:-$HOME}/.zshenv
