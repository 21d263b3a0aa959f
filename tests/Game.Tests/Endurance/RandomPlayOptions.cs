using System.Globalization;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>The environment variables that turn the short tests of random input into long ones; tests/README.md describes them.</summary>
static class RandomPlayOptions
{
    public static int Seed { get; } = (int)Read("RANDOM_PLAY_SEED", 1);

    /// <summary>Null in the short form.</summary>
    public static double? Minutes { get; } = Read("RANDOM_PLAY_MINUTES", 0) is > 0 and var minutes ? minutes : null;

    /// <summary>Null in the short form.</summary>
    public static int? Kills { get; } = (int)Read("RANDOM_PLAY_KILLS", 0) is > 0 and var kills ? kills : null;

    static double Read(string name, double defaultValue) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } text ? double.Parse(text, CultureInfo.InvariantCulture) : defaultValue;
}
