# Zsh reads its first start-up file from this directory. Restoring ZDOTDIR makes it read the others from the user's own.
if [[ -n $LUMIO_ZDOTDIR ]]; then
  ZDOTDIR=$LUMIO_ZDOTDIR
else
  unset ZDOTDIR
fi
# "+r" also changes variables that a start-up file has made read-only. Their error would come back at each prompt.
lumio_set_variables() { typeset -gx +r KUBECONFIG=$LUMIO_KUBECONFIG SHLVL=1 TERM=xterm-256color TMUX; unset TMUX }
# Runs when all start-up files have been read, ahead of the functions for the first prompt, which may show the cluster.
precmd_functions=(lumio_set_variables)
# Runs after these functions, even if a start-up file has replaced their list.
zmodload zsh/sched
sched +0:00 'lumio_set_variables; unset LUMIO_KUBECONFIG LUMIO_ZDOTDIR
  precmd_functions=(${precmd_functions[@]:#lumio_set_variables}); unfunction lumio_set_variables'
[[ -r ${ZDOTDIR:-$HOME}/.zshenv ]] && source ${ZDOTDIR:-$HOME}/.zshenv
