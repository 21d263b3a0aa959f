namespace Tamberlyn.Common;

/// <summary>An entry of a weighted list. Weights are relative and need not sum to 1.</summary>
public class ProbabilityObject<T>
{
    public T obj = default!;
    public float probability;
}
