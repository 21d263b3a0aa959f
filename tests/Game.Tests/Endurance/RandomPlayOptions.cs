using System.Globalization;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>The environment variables that turn the short tests of random input into long ones; tests/README.md describes them.</summary>
static class RandomPlayOptions
{
    public static int Seed { get; } = (int)Read("RANDOM_PLAY_SEED", 1);

    /// <summary>Null in the short form.</summary>
    public static double? Minutes { get; } = Read("RANDOM_PLAY_MINUTES", 0) is > 0 and var minutes ? minutes : null;

    /// <summary>Null in the short form.</summary>
    public static int? Kills { get; } = (int)Read("RANDOM_PLAY_KILLS", 0) is > 0 and var kills ? kills : null;

    /// <summary>Only random messages whose description matches are sent.</summary>
    public static Regex Messages { get; } = new(Environment.GetEnvironmentVariable("RANDOM_PLAY_ONLY") ?? "");

    /// <summary>For tests that take some time to prepare: a case for each minute, with a seed of its own.</summary>
    public static TheoryData<int> Seeds => [.. Enumerable.Range(Seed, (int)Math.Ceiling(Minutes ?? 1))];

    /// <summary>How long such a case plays.</summary>
    public static double RoundSeconds => Minutes is null ? 8 : 45;

    static double Read(string name, double defaultValue) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } text ? double.Parse(text, CultureInfo.InvariantCulture) : defaultValue;
}
