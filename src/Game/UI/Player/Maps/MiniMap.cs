namespace Tamberlyn.Game;

/// <summary>The map around the player, one pixel per block, shown while the map item is in hand. North (+z) is up.</summary>
public sealed class MiniMap : Component
{
    /// <summary>In blocks.</summary>
    public const int Side = 128;

    /// <summary>A redraw is spread over several frames.</summary>
    const int RowsPerFrame = 8;

    /// <summary>Seconds between two redraws while the player stays in one column; a step starts the next one at once.</summary>
    const float UpdateCoolDown = 0.75f;
    const float Border = 10;

    static readonly Color FriendlyColor = new(0, 0.5f, 0);
    static readonly Color NeutralColor = new(0, 0, 0.5f);
    static readonly Color EnemyColor = new(0.5f, 0, 0);

    readonly Pixel[] pixels = new Pixel[Side * Side];
    readonly List<Image> markers = [];

    RawImage mapImage = null!;
    RectTransform arrow = null!;
    MapColors? colors;
    int nextRow = Side;
    float nextRedrawTime;

    /// <summary>The column at the lower left of the redraw in progress.</summary>
    Vector2Int origin;

    public Texture2D MapTexture { get; } = new(Side, Side) { UsesPointFilter = true, Wrap = TextureWrap.Clamp };

    /// <summary>Builds the map, hidden.</summary>
    public static MiniMap Build(Transform parent, float top, float imageSize)
    {
        var frame = Ui.SlicedImage(parent, "mapFrame", nameof(MiniMap)).Rect.Pin(Vector2.One, new(-HudStyle.Margin, -top), new(imageSize + 2 * Border));
        frame.SceneObject.SetActive(false);
        var map = frame.SceneObject.Add<MiniMap>();
        map.mapImage = Ui.Rect(frame, "Terrain").Fill(Border).SceneObject.Add<RawImage>();
        (map.mapImage.Texture, map.mapImage.RaycastTarget) = (map.MapTexture, false);
        map.arrow = Ui.Icon(frame, Theme.Current.Sprite("mapArrow"), 30).Rect;
        ((RectTransform)PositionView.BuildForMap(frame).Transform).Pin(new(0.5f, 0), new(0, Border + 2), new(imageSize, 40));
        return map;
    }

    public static Color GetMarkerColor(CreatureData.BehaviourType? behaviour, bool isTamed) =>
        isTamed || behaviour == CreatureData.BehaviourType.Friendly ? FriendlyColor : behaviour == CreatureData.BehaviourType.Enemy ? EnemyColor : NeutralColor;

    protected override void OnEnable() => (nextRow, nextRedrawTime) = (Side, 0);

    protected override void OnFrame()
    {
        if (PlayerEntity.Instance is not { } player || WorldEntity.Instance is not { } world || !WorldEntity.IsGameReady)
            return;
        var position = player.Transform.Position;
        arrow.LocalEuler = new(0, 0, -player.Transform.Euler.Y);
        var corner = new Vector2Int((int)MathF.Round(position.X - Side / 2), (int)MathF.Round(position.Z - Side / 2));
        // The first drawing after the map was taken in hand is done at once.
        var rowCount = nextRedrawTime == 0 ? Side : RowsPerFrame;
        if (nextRow == Side && (Time.Now >= nextRedrawTime || corner != origin))
            (nextRow, nextRedrawTime, origin) = (0, Time.Now + UpdateCoolDown, corner);
        if (nextRow == Side)
            return;
        colors ??= new MapColors(world);
        for (var end = nextRow + rowCount; nextRow < end; nextRow++)
            for (var column = 0; column < Side; column++)
                pixels[column + nextRow * Side] = colors.GetMiniMapColor(origin.X + column, origin.Y + nextRow);
        if (nextRow < Side)
            return;
        MapTexture.SetPixels(pixels);
        DrawMarkers();
    }

    protected override void OnDestroy() => Destroy(MapTexture);

    void DrawMarkers()
    {
        var count = 0;
        for (var i = 0; i < CharacterSystem.AllActiveCharacters.Count; i++)
            DrawMarker(ref count, CharacterSystem.AllActiveCharacters[i].Position, FriendlyColor);
        for (var i = 0; i < CreatureSystem.AllActiveCreatures.Count; i++)
        {
            var creature = CreatureSystem.AllActiveCreatures[i];
            DrawMarker(ref count, creature.Position, GetMarkerColor(creature.CreatureData.behaviourType, creature.creatureStats.isTamed));
        }
        for (; count < markers.Count; count++)
            markers[count].Hide();
    }

    void DrawMarker(ref int count, Vector3 position, Color color)
    {
        var anchor = new Vector2(position.X - origin.X, position.Z - origin.Y) / Side;
        if (anchor != Vector2.Clamp(anchor, Vector2.Zero, Vector2.One))
            return;
        if (count == markers.Count)
            markers.Add(BuildMarker());
        var marker = markers[count++];
        marker.Rect.Anchor(anchor, anchor);
        marker.Color = color;
        marker.Show();
    }

    /// <summary>The dark dot has a white ring, so that it stands out on grass and water.</summary>
    Image BuildMarker()
    {
        var marker = Ui.Icon(mapImage.Transform, Theme.Current.Sprite("mapDot"), 9).Named("Marker");
        Ui.Icon(marker.Transform, Theme.Current.Sprite("mapRing"), 12);
        return marker;
    }
}
