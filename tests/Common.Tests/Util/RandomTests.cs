/*
 * Checks a seeded random generator and the helpers that draw on random numbers: weighted choice,
 * density and shuffling. The generator is compared draw by draw with the base library, while the
 * statistical tests count outcomes over many draws and accept a band around the expected share.
 * Fixed seeds keep those counts the same from run to run.
 */
namespace Tamberlyn.Common.Tests.Util;

public class RandomTests
{
    /// <summary>The base library keeps the same generator for programs that gave a seed; a change there or here would change worlds.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(-12345)]
    [InlineData(2000000000)]
    [InlineData(int.MinValue)]
    [InlineData(int.MaxValue)]
    public void The_seeded_generator_gives_the_known_sequence(int seed)
    {
        var expected = new Random(seed);
        var random = new SeededRandom(seed);
        // Both generators carry state, so the calls must stay paired and in the same order; one
        // extra draw on either side would shift the values after it.
        for (var i = 0; i < 500; i++)
        {
            Assert.Equal(expected.Next(), random.Next());
            Assert.Equal(expected.Next(1000), random.Next(1000));
            Assert.Equal(expected.Next(-100000, 100000), random.Next(-100000, 100000));
            // This range spans more than int.MaxValue values, which the base library handles by a
            // separate path.
            Assert.Equal(expected.Next(int.MinValue, int.MaxValue), random.Next(int.MinValue, int.MaxValue));
            Assert.Equal(expected.NextDouble(), random.NextDouble());
        }
    }

    static List<ProbabilityObject<string>> Weights(params (string, float)[] entries) =>
        entries.Select(entry => new ProbabilityObject<string> { obj = entry.Item1, probability = entry.Item2 }).ToList();

    [Fact]
    public void Weights_determine_how_often_an_entry_is_chosen()
    {
        var random = new SeededRandom(5);
        var list = Weights(("never", 0), ("often", 3), ("seldom", 1));
        var counts = Enumerable.Range(0, 4000).CountBy(_ => ProbabilityUtil.GetObjectProbability(list, random)).ToDictionary();
        Assert.False(counts.ContainsKey("never"));
        // Weights 3 and 1 give 4000 * 3 / 4 = 3000 expected picks, with 150 allowed either way.
        Assert.InRange(counts["often"], 2850, 3150);
        // The filter leaves weights 0 and 1, yet the index is 2: it counts positions in the full
        // list, not among the accepted entries.
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(2, ProbabilityUtil.GetObjectProbabilityIndex(list, random, name => name != "often")));
    }

    [Fact]
    public void Negligible_weights_select_the_first_entry_with_a_weight()
    {
        var random = new SeededRandom(5);
        Assert.Equal("b", ProbabilityUtil.GetObjectProbability(Weights(("a", 0), ("b", 0.004f)), random));
        var none = Weights(("a", 0), ("b", 0));
        // With no weight at all the object lookup falls back to the first entry, whereas the index
        // lookup reports -1.
        Assert.Equal("a", ProbabilityUtil.GetObjectProbability(none));
        Assert.Equal(-1, ProbabilityUtil.GetObjectProbabilityIndex(none, random));
        Assert.Equal(-1, ProbabilityUtil.GetObjectProbabilityIndex(Weights(("a", 1)), random, _ => false));
    }

    [Fact]
    public void Density_is_a_probability()
    {
        var random = new RandomProxy(7);
        Assert.Equal(0, Enumerable.Range(0, 100).Count(_ => ProbabilityUtil.GetDensityProbability(0, random)));
        Assert.Equal(100, Enumerable.Range(0, 100).Count(_ => ProbabilityUtil.GetDensityProbability(1.5f, random)));
        Assert.InRange(Enumerable.Range(0, 10000).Count(_ => ProbabilityUtil.GetDensityProbability(0.25f, random)), 2350, 2650);
    }

    [Fact]
    public void Shuffling_keeps_every_entry()
    {
        var list = Enumerable.Range(0, 100).ToList();
        // No generator is passed here, but an unchanged order has a chance of just 1 in 100!.
        list.Shuffle();
        Assert.NotEqual(Enumerable.Range(0, 100), list);
        Assert.Equal(Enumerable.Range(0, 100), list.Order());
    }
}
