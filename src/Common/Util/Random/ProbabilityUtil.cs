namespace Tamberlyn.Common;

/// <summary>Random chances and weighted selection. World generation uses the seeded overloads, so their arithmetic must stay bit-exact.</summary>
public static class ProbabilityUtil
{
    /// <summary>Returns true with approximately the given probability, from 0 to 1.</summary>
    public static bool GetDensityProbability(float density, SeededRandom random) => density * 1000000f > random.Next(1000001);

    public static bool GetDensityProbability(float density, RandomProxy random) => GetDensityProbability(density, random.random);

    /// <summary>Picks an object by weight, unseeded. The list must not be empty.</summary>
    public static T GetObjectProbability<T>(IReadOnlyList<ProbabilityObject<T>> list) =>
        Choose(list, Random.Shared.Next(TotalWeight(list, null)));

    public static T GetObjectProbability<T>(IReadOnlyList<ProbabilityObject<T>> list, SeededRandom random) =>
        Choose(list, random.Next(TotalWeight(list, null)));

    public static T GetObjectProbability<T>(IReadOnlyList<ProbabilityObject<T>> list, RandomProxy random) =>
        GetObjectProbability(list, random.random);

    /// <summary>Picks an index by weight among the entries that pass the filter. Returns -1 if none has any weight.</summary>
    public static int GetObjectProbabilityIndex<T>(IReadOnlyList<ProbabilityObject<T>> list, SeededRandom random, Func<T, bool>? fltr = null) =>
        Find(list, random.Next(TotalWeight(list, fltr)), fltr);

    static T Choose<T>(IReadOnlyList<ProbabilityObject<T>> list, int roll) => list[Math.Max(Find(list, roll, null), 0)].obj;

    /// <summary>The sum of the weights in hundredths.</summary>
    static int TotalWeight<T>(IReadOnlyList<ProbabilityObject<T>> list, Func<T, bool>? fltr)
    {
        double sum = 0;
        for (var i = 0; i < list.Count; i++)
            if (fltr is null || fltr(list[i].obj))
                sum += list[i].probability;
        return (int)((float)sum * 100f);
    }

    static int Find<T>(IReadOnlyList<ProbabilityObject<T>> list, int roll, Func<T, bool>? fltr)
    {
        var sum = 0f;
        for (var i = 0; i < list.Count; i++)
        {
            if (fltr is not null && !fltr(list[i].obj))
                continue;
            sum += list[i].probability * 100f;
            if (sum > roll)
                return i;
        }
        return -1;
    }
}
