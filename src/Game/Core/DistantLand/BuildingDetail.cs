namespace Tamberlyn.Game;

/// <summary>How exact the model of a distant building is.</summary>
/// <param name="MaxLightError">Faces merge if this changes the brightness nowhere by more, from 0 to 1.</param>
/// <param name="MinTriangleArea">Smaller triangles of steps, fences and furniture are left out. In square blocks.</param>
/// <param name="ClosesRooms">Rooms are closed at the sides of the model. Loaded chunks beside it have the rest of the room, which players can look into.</param>
sealed record BuildingDetail(float MaxLightError, float MinTriangleArea, bool ClosesRooms)
{
    /// <summary>Beside loaded chunks, where it has to look like them.</summary>
    public static readonly BuildingDetail Near = new(0.04f, 0.012f, ClosesRooms: true);

    public static readonly BuildingDetail Far = new(0.12f, 0.07f, ClosesRooms: false);
}
