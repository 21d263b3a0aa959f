/*
 * Build prepares the definitions, creates the item models and hands their transforms to the
 * component. From then on OnFrame turns the items, while a routine started in OnStart shows the
 * particles of one block after another.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A row of rotating item models, with block-breaking particles behind them.</summary>
sealed class ItemExhibit : Component
{
    const float Spacing = 0.9f;
    static readonly string[] itemNames = ["swordIron", "pickGold", "bowWood", "shieldTitanium", "appleRed", "gemDiamond", "bucketWater", "fox", "mushroomAmanita"];
    static readonly string[] blockNames = ["stone", "dirtGrassGreen", "plankOak", "leafGreen", "oreDiamond", "glassBlue", "flowerPoppy", "chest", "fire"];
    readonly List<Transform> itemTransforms = [];
    Vector3Int cell;

    public static void Build(Vector3 position)
    {
        // The definitions must be ready before FindItem and FindBlock are used.
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        ItemDataBase.Initialize();
        var exhibit = new SceneObject("Items").Add<ItemExhibit>();
        exhibit.cell = Vector3Int.Round(position + new Vector3(0, 1, 1));
        for (var i = 0; i < itemNames.Length; i++)
        {
            var item = DefinitionLibrary.Instance.FindItem(itemNames[i])!.GetPrefab()!.Instantiate();
            // The middle of nine items is index 4, so the row runs from -3.6 to 3.6.
            item.Transform.Position = position + new Vector3((i - itemNames.Length / 2) * Spacing, 0.6f, 0);
            exhibit.itemTransforms.Add(item.Transform);
        }
    }

    protected override void OnStart() => StartRoutine(SpawnBreakParticles());

    protected override void OnFrame()
    {
        // The angle comes from the time and not from the last frame, so all items turn together,
        // once in six seconds at any frame rate.
        foreach (var item in itemTransforms)
            item.Euler = new Vector3(0, (float)Time.Now * 60, 0);
    }

    IEnumerator SpawnBreakParticles()
    {
        // The loop has no end: after the last name, the index returns to 0.
        for (var i = 0; ; i = (i + 1) % blockNames.Length)
        {
            BlockUtil.SpawnBlockParticles((ushort)DefinitionLibrary.Instance.FindBlock(blockNames[i])!.id, cell);
            yield return Wait.Seconds(1.1f);
        }
    }
}
