using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Enters and leaves worlds from the lobby, and checks that the resources they used are released.</summary>
static class WorldVisits
{
    /// <summary>Each world plays with the same random input in every round, so a round after the first needs no content that is not loaded yet.</summary>
    static readonly string[] worlds =
    [
        "seed=7 size=small biome=MixedForest mode=Building",
        "seed=8 size=small biome=Steppe mode=Survival",
    ];

    /// <summary>Runs in the lobby, which must be open.</summary>
    public static IEnumerator Run(int count)
    {
        var usages = new List<ResourceUsage>();
        for (var i = 0; i < count; i++)
        {
            yield return Visit(worlds[i % worlds.Length]);
            ResourceUsage.Measure();
            yield return Wait.Seconds(0.5f);
            usages.Add(ResourceUsage.Measure());
            Log.Info($"World {i + 1}: {usages[^1]}");
        }
    }

    static IEnumerator Visit(string options)
    {
        WorldOptions.Parse(options).Open();
        while (!WorldEntity.IsGameReady || LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true })
            yield return null;
        yield return Wait.Seconds(5);
        GameManager.QuitToMainMenu().Forget();
        while (!SceneUtil.IsLobbyScene() || LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true })
            yield return null;
    }
}
