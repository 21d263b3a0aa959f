namespace Tamberlyn.Game;

/// <summary>Tracks locally damaged blocks. Damage is not replicated; other players only receive the block's removal.</summary>
public sealed class BlockDamageSystem : BehaviourSingleton<BlockDamageSystem>
{
    const int CrackStageCount = 10;

    readonly Dictionary<Vector3Int, BlockDamageScript> blockDamageScriptDict = [];

    /// <summary>One material per crack stage.</summary>
    internal Material[] destructionMaterials = [];

    /// <summary>A newly created component starts at full durability.</summary>
    public BlockDamageScript GetOrCreateBlockDamage(Vector3Int cell)
    {
        if (blockDamageScriptDict.TryGetValue(cell, out var existing))
            return existing;
        var cracks = new SceneObject("Cracks", Transform);
        cracks.Transform.Position = cell;
        return blockDamageScriptDict[cell] = cracks.Add<BlockDamageScript>().Init(cell);
    }

    public void RemoveBlockDamage(Vector3Int cell) => blockDamageScriptDict.Remove(cell);

    protected override void Initialize() => destructionMaterials = [.. Enumerable.Range(0, CrackStageCount).Select(static stage =>
        new Material(Shader.Find("EntityGlass"), $"Cracks{stage}") { MainTexture = Assets.Load<Texture2D>($"Textures/Blocks/Cracks/{stage}") })];
}
