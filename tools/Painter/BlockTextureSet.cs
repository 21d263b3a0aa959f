namespace Tamberlyn.Painter;

/// <summary>The textures of all blocks. They are painted when the set is created.</summary>
public sealed class BlockTextureSet
{
    public BlockTextureSet()
    {
        TerrainTextures.Paint(Faces);
        PlantTextures.Paint(Faces);
        FlowerTextures.Paint(Faces);
        MushroomTextures.Paint(Faces);
        ElementTextures.Paint(Faces);
        BuildingTextures.Paint(Faces);
        MechanismTextures.Paint(Faces);
        SpaceTextures.Paint(Faces);

        DecorTextures.Paint(Decor);
        DeviceTextures.Paint(Decor);
        ArtTextures.Paint(Decor);
    }

    /// <summary>The faces of cubes, liquids and plants.</summary>
    public TextureSet Faces { get; } = new();

    /// <summary>Materials and fronts of the blocks that are models.</summary>
    public TextureSet Decor { get; } = new();
}
