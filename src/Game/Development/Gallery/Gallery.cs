namespace Tamberlyn.Game;

/// <summary>
/// Demonstrates the engine's features: ./play --scene gallery. Each exhibit has its own file and its own position in the scene.
/// </summary>
static class Gallery
{
    public static void Build()
    {
        GalleryCamera.Build();
        BlockExhibit.Build(new Vector3(0, 0, 4));
        CharacterExhibit.Build(new Vector3(0, 0, 0));
        CreatureExhibit.Build(new Vector3(0, 0, -7));
        SoundExhibit.Build(new Vector3(-4, 0, 6));
        ParticleExhibit.Build(new Vector3(-2, 0, 5));
        ItemExhibit.Build(new Vector3(0, 0, -3));
        TrailExhibit.Build(new Vector3(3, 2, 3));
        UiExhibit.Build(new Vector3(0, 1.6f, 2));
        DialogExhibit.Build();
    }
}
