namespace Tamberlyn.Game;

/// <summary>Tracks locally damaged blocks. Damage is not replicated; other players only receive the block's removal.</summary>
public sealed class BlockDamageSystem : BehaviourSingleton<BlockDamageSystem>
{
    const int CrackStageCount = 10;

    readonly Dictionary<Vector3Int, BlockDamageScript> blockDamageScriptDict = [];

    internal Texture2D?[] crackStages = [];

    /// <summary>A new record starts at full durability.</summary>
    public BlockDamageScript GetOrCreateBlockDamage(Vector3Int cell)
    {
        if (!blockDamageScriptDict.TryGetValue(cell, out var damage))
            blockDamageScriptDict[cell] = damage = new SceneObject("Cracks", Transform).Add<BlockDamageScript>().Init(cell);
        return damage;
    }

    public void RemoveBlockDamage(Vector3Int cell) => blockDamageScriptDict.Remove(cell);

    protected override void Initialize() => crackStages = [.. Enumerable.Range(0, CrackStageCount).Select(static stage => Assets.Load<Texture2D>($"Textures/Blocks/Cracks/{stage}"))];
}
