/*
 * Builds the material list that matches the submesh order of a chunk mesh. The abstract base does
 * the lookup, and its subclasses only choose the material tables and the decor material. One
 * Execute overload takes a mesh and returns the list; the other takes a data object, reads its
 * chunk's mesh and stores the list there.
 */
namespace Tamberlyn.World;

/// <summary>Finds the materials for a chunk whose mesh was uploaded.</summary>
public interface IChunkMaterialConfigurationModule
{
    void Execute(ChunkMaterialConfigurationData configurationData);

    /// <summary>Returns one material per submesh, in order.</summary>
    List<Material> Execute(ChunkMesh chunkMesh, ChunkEntity? chunkEntity = null);
}

public sealed class ChunkMaterialConfigurationData(Chunk chunk) : IChunkModuleData
{
    public readonly Chunk chunk = chunk;
    /// <summary>
    /// Null until a module has executed, and it stays null when Chunk.GetMaterialConfiguration
    /// finds no installed module.
    /// </summary>
    public List<Material>? result;

    public ChunkModuleDataType GetDataType => ChunkModuleDataType.MaterialConfiguration;
}

/// <summary>Resolves each submesh's material id. The decor material comes last.</summary>
public abstract class ChunkMaterialConfigurationModule : IChunkMaterialConfigurationModule
{
    /// <summary>
    /// The chunk must still have its mesh, because its material ids and decor triangles are read
    /// here.
    /// </summary>
    public void Execute(ChunkMaterialConfigurationData configurationData) => configurationData.result = Execute(configurationData.chunk.mesh!);

    public List<Material> Execute(ChunkMesh chunkMesh, ChunkEntity? chunkEntity = null)
    {
        var result = new List<Material>(chunkMesh.materialIds.Count + 1);
        // In this mode one material stands for all block submeshes, and the loop below adds
        // nothing.
        if (ChunkMesh.IsSingleSubMesh)
            result.Add(WorldData.Instance!.lobbyChunkMaterial ?? DecorMaterial);
        // Position i in the result must stay submesh i. With material ids 4 and 9 and some decor
        // triangles, the list holds the materials for 4 and 9, then the decor material.
        for (var i = 0; i < chunkMesh.materialIds.Count && !ChunkMesh.IsSingleSubMesh; i++)
            result.Add(GetMaterialOrDefault(chunkMesh.UsesTextureArray(i) ? TextureArrayMaterials : SingleTextureMaterials, chunkMesh.materialIds[i]));
        if (chunkMesh.trianglesDecor.Count > 0)
            result.Add(DecorMaterial);
        return result;
    }

    /// <summary>Indexed by material id, for submeshes with a single texture.</summary>
    protected abstract Material[] SingleTextureMaterials { get; }

    /// <summary>Indexed by material id, for the submeshes that all cubes and all plants share.</summary>
    protected virtual Material[] TextureArrayMaterials => SingleTextureMaterials;

    protected abstract Material DecorMaterial { get; }

    /// <summary>Falls back to a default, because a missing entry would shift the materials of later submeshes.</summary>
    static Material GetMaterialOrDefault(Material[] materials, int id)
    {
        // The casts turn a negative id into a huge number, so one comparison rejects both ends: -1
        // becomes 4294967295.
        if ((uint)id < (uint)materials.Length)
            return materials[id];
        Log.Error($"There is no block material {id}; there are {materials.Length}");
        return MaterialDataBase.Instance.defaultDecorSourceMaterial;
    }
}

/// <summary>
/// Leaves TextureArrayMaterials at its default, so both kinds of submesh look up the same table.
/// </summary>
public sealed class ChunkNormalMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] SingleTextureMaterials => MaterialDataBase.DefaultMaterials;
    protected override Material DecorMaterial => MaterialDataBase.Instance.defaultDecorSourceMaterial;
}

public sealed class ChunkNormalShadowMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] SingleTextureMaterials => MaterialDataBase.DefaultShadowMaterials;
    protected override Material DecorMaterial => MaterialDataBase.Instance.defaultDecorShadowSourceMaterial;
}

/// <summary>
/// Uses two tables, so the same id can give different materials depending on UsesTextureArray for
/// its submesh.
/// </summary>
public sealed class ChunkArray2DMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] SingleTextureMaterials => MaterialDataBase.DefaultMaterials;
    protected override Material[] TextureArrayMaterials => MaterialDataBase.Array2DMaterials;
    protected override Material DecorMaterial => MaterialDataBase.Instance.array2DDecorSourceMaterial;
}

public sealed class ChunkArray2DShadowMaterialConfigurationModule : ChunkMaterialConfigurationModule
{
    protected override Material[] SingleTextureMaterials => MaterialDataBase.DefaultShadowMaterials;
    protected override Material[] TextureArrayMaterials => MaterialDataBase.Array2DShadowMaterials;
    protected override Material DecorMaterial => MaterialDataBase.Instance.array2DDecorShadowSourceMaterial;
}
