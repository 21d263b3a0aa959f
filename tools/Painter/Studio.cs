namespace Tamberlyn.Painter;

/// <summary>Everything that the painter can paint.</summary>
public sealed class Studio
{
    public Studio()
    {
        TerrainPictures.Paint(Faces);
        PlantPictures.Paint(Faces);
        FlowerPictures.Paint(Faces);
        MushroomPictures.Paint(Faces);
        ElementPictures.Paint(Faces);
        BuildingPictures.Paint(Faces);
        MechanismPictures.Paint(Faces);
        SpacePictures.Paint(Faces);

        DecorPictures.Paint(Decor);
        DevicePictures.Paint(Decor);
        ArtPictures.Paint(Decor);
    }

    /// <summary>The faces of cubes, liquids and plants.</summary>
    public Gallery Faces { get; } = new();

    /// <summary>Materials and fronts of the blocks that are models.</summary>
    public Gallery Decor { get; } = new();
}
