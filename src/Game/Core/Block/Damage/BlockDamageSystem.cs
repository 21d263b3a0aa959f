namespace Tamberlyn.Game;

/// <summary>The blocks that somebody here is breaking. Others see only the end of it.</summary>
public sealed class BlockDamageSystem : BehaviourSingleton<BlockDamageSystem>
{
    const int Stages = 10;

    readonly Dictionary<Vector3Int, BlockDamageScript> blockDamageScriptDict = [];

    /// <summary>One for each stage of the cracks.</summary>
    internal Material[] destructionMaterials = [];

    /// <summary>The damage of the block in that cell; it begins whole.</summary>
    public BlockDamageScript GetOrCreateBlockDamage(Vector3Int cell)
    {
        if (blockDamageScriptDict.TryGetValue(cell, out var known))
            return known;
        var cracks = new SceneObject("Cracks", Transform);
        cracks.Transform.Position = cell;
        return blockDamageScriptDict[cell] = cracks.Add<BlockDamageScript>().Init(cell);
    }

    public void RemoveBlockDamage(Vector3Int cell) => blockDamageScriptDict.Remove(cell);

    protected override void Initialize() => destructionMaterials = [.. Enumerable.Range(0, Stages).Select(static stage =>
        new Material(Shader.Find("EntityGlass"), $"Cracks{stage}") { MainTexture = Assets.Load<Texture2D>($"Textures/Blocks/Cracks/{stage}") })];
}
