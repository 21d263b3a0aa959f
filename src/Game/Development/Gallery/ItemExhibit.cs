using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A row of rotating item models, with block-breaking particles behind them.</summary>
sealed class ItemExhibit : Component
{
    const float Step = 0.9f;
    static readonly string[] shown = ["swordIron", "pickGold", "bowWood", "shieldTitanium", "appleRed", "gemDiamond", "bucketWater", "fox", "mushroomAmanita"];
    static readonly string[] broken = ["stone", "dirtGrassGreen", "plankOak", "leafGreen", "oreDiamond", "glassBlue", "flowerPoppy", "chest", "fire"];
    readonly List<Transform> turning = [];
    Vector3Int cell;

    public static void Build(Vector3 place)
    {
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        ItemDataBase.Initialize();
        var exhibit = new SceneObject("Items").Add<ItemExhibit>();
        exhibit.cell = Vector3Int.Round(place + new Vector3(0, 1, 1));
        for (var i = 0; i < shown.Length; i++)
        {
            var item = DefinitionLibrary.Instance.FindItem(shown[i])!.GetPrefab()!.Instantiate();
            item.Transform.Position = place + new Vector3((i - shown.Length / 2) * Step, 0.6f, 0);
            exhibit.turning.Add(item.Transform);
        }
    }

    protected override void OnStart() => StartRoutine(Break());

    protected override void OnFrame()
    {
        foreach (var item in turning)
            item.Euler = new Vector3(0, (float)Time.Now * 60, 0);
    }

    IEnumerator Break()
    {
        for (var i = 0; ; i = (i + 1) % broken.Length)
        {
            BlockUtil.SpawnBlockParticles((ushort)DefinitionLibrary.Instance.FindBlock(broken[i])!.id, cell);
            yield return Wait.Seconds(1.1f);
        }
    }
}
