namespace Tamberlyn.Game;

/// <summary>Names sights of this world to players who have completed all quests.</summary>
static class ExplorationGoals
{
    /// <summary>In blocks. What is nearer has been seen.</summary>
    const float MinDistance = 64;

    /// <summary>The sights that have been named in this world. The map marks them.</summary>
    public static IReadOnlyList<(TextSource Name, Vector3 Position)> Named { get; private set; } = [];

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => Named = [];

    /// <summary>Shows the nearest village and portal, with the directions in which they lie.</summary>
    public static void Show(Vector3 position)
    {
        if (VillageSystemStandard.Instance?.villageSystem is not { } system || CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        (TextSource Name, Vector3? Position)[] goals =
        [
            (static texts => texts.village, FindNearest(system.villages.Select(static village => village.occupiedTerritory.posCenter), position)),
            (static _ => BlockDataBase.Instance.portal.GetTranslatedTitle(), FindNearest(system.PortalCells.Select(static cell => (Vector3)cell), position)),
        ];
        Named = [.. from goal in goals where goal.Position is not null select (goal.Name, goal.Position.GetValueOrDefault())];
        if (Named.Count > 0)
            NotificationView.Show(canvas, static texts => texts.dialogTitleAllQuestsCompleted, Describe, Theme.Current.Sprite("hudMap"));

        string Describe(LocalizationData texts) => string.Format(texts.exploreNext,
            string.Join(", ", Named.Select(goal => $"{goal.Name(texts)} ({GetDirection(texts, goal.Position - position)})")), Keys.Instance.map.DisplayName);
    }

    static Vector3? FindNearest(IEnumerable<Vector3> sights, Vector3 position) =>
        sights.Where(sight => GetDistance(sight - position) >= MinDistance).OrderBy(sight => GetDistance(sight - position)).Select(static sight => (Vector3?)sight).FirstOrDefault();

    static float GetDistance(Vector3 offset) => float.Hypot(offset.X, offset.Z);

    /// <summary>As on the map, where +z is up.</summary>
    static string GetDirection(LocalizationData texts, Vector3 offset) => Math.Abs(offset.X) > Math.Abs(offset.Z)
        ? offset.X > 0 ? texts.east : texts.west
        : offset.Z > 0 ? texts.north : texts.south;
}
