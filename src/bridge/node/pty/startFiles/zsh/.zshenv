# Zsh reads its first start-up file from this directory. Restoring ZDOTDIR makes it read the others from the user's own.
if [[ -n $LUMIO_ZDOTDIR ]]; then
  ZDOTDIR=$LUMIO_ZDOTDIR
else
  unset ZDOTDIR
fi
# Runs before the first prompt, when all start-up files have been read.
zmodload zsh/sched
sched +0:00 'export KUBECONFIG=$LUMIO_KUBECONFIG SHLVL=1; unset LUMIO_KUBECONFIG LUMIO_ZDOTDIR TMUX'
[[ -r ${ZDOTDIR:-$HOME}/.zshenv ]] && source ${ZDOTDIR:-$HOME}/.zshenv
