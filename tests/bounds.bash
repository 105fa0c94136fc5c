# For tests of statistics. Bounds are wide, at least four standard deviations from the mean, because chance decides.
fail=0
expect() {  # NAME LEAST MOST PATTERN: the pattern's group is a number in $sums
    local number
    [[ $sums =~ $4 ]] || { echo "$1: not printed"; exit 1; }
    number=${BASH_REMATCH[1]%.*}
    echo "$1: $number, from $2 to $3"
    [ "$number" -ge "$2" ] && [ "$number" -le "$3" ] || fail=1
}
