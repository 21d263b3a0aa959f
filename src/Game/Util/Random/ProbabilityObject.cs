namespace Tamberlyn.Game;

/// <summary>An entry of a weighted list. The weights of a list need not add up to anything.</summary>
public class ProbabilityObject<T>
{
    public T obj = default!;
    public float probability;
}
