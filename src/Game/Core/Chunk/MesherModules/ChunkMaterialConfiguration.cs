namespace Tamberlyn.Game;

/// <summary>Finds the materials for a chunk whose mesh was uploaded.</summary>
public interface IChunkMaterialConfigurationModule
{
    void Execute(ChunkMaterialConfigurationData configurationData);

    /// <summary>One material for each part of the mesh, in order.</summary>
    List<Material> Execute(ChunkMesh chunkMesh, ChunkEntity? chunkEntity = null);
}

public sealed class ChunkMaterialConfigurationData(Chunk chunk) : IChunkModuleData
{
    public readonly Chunk chunk = chunk;
    public List<Material>? result;

    public ChunkModuleDataType GetDataType => ChunkModuleDataType.MaterialConfiguration;
}

/// <summary>The parts of a mesh have the materials that it names; the models of blocks come last.</summary>
public abstract class ChunkMaterialConfigurationModule : IChunkMaterialConfigurationModule
{
    public void Execute(ChunkMaterialConfigurationData configurationData) => configurationData.result = Execute(configurationData.chunk.mesh!);

    public List<Material> Execute(ChunkMesh chunkMesh, ChunkEntity? chunkEntity = null)
    {
        var result = new List<Material>(chunkMesh.materialIds.Count + 1);
        if (ChunkMesh.IsOnePart)
            result.Add(WorldData.Instance!.lobbyChunkMaterial ?? Decor);
        for (var i = 0; i < chunkMesh.materialIds.Count && !ChunkMesh.IsOnePart; i++)
            result.Add(Find(i == chunkMesh.Array2DIndex ? Shared : Single, chunkMesh.materialIds[i]));
        if (chunkMesh.trianglesDecor.Count > 0)
            result.Add(Decor);
        return result;
    }

    /// <summary>By material id, for parts with a picture of their own.</summary>
    protected abstract Material[] Single { get; }

    /// <summary>The same for the part that all cubes share.</summary>
    protected virtual Material[] Shared => Single;

    protected abstract Material Decor { get; }

    /// <summary>A part without a material would shift those after it.</summary>
    static Material Find(Material[] materials, int id)
    {
        if ((uint)id < (uint)materials.Length)
            return materials[id];
        Log.Error($"There is no block material {id}; there are {materials.Length}");
        return MaterialDataBase.Instance.defaultDecorSourceMaterial;
    }
}

public sealed class ChunkNormalMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] Single => MaterialDataBase.DefaultMaterials;
    protected override Material Decor => MaterialDataBase.Instance.defaultDecorSourceMaterial;
}

public sealed class ChunkNormalShadowMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] Single => MaterialDataBase.DefaultShadowMaterials;
    protected override Material Decor => MaterialDataBase.Instance.defaultDecorShadowSourceMaterial;
}

public sealed class ChunkArray2DMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] Single => MaterialDataBase.DefaultMaterials;
    protected override Material[] Shared => MaterialDataBase.Array2DMaterials;
    protected override Material Decor => MaterialDataBase.Instance.array2DDecorSourceMaterial;
}

public sealed class ChunkArray2DShadowMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] Single => MaterialDataBase.DefaultShadowMaterials;
    protected override Material[] Shared => MaterialDataBase.Array2DShadowMaterials;
    protected override Material Decor => MaterialDataBase.Instance.array2DDecorShadowSourceMaterial;
}
