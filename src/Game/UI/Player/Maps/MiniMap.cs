/*
 * Draws the terrain around the player into a texture and places markers for characters and
 * creatures on it. Each frame turns the arrow and redraws a few rows in the pixel array. The
 * texture and markers follow only when the player's column has changed, which shifts the map
 * through MoveTo, or when the cooldown is over. While isDrawn is true, pixels holds the colors of
 * the columns that start at origin, so the two must change together.
 */
namespace Tamberlyn.Game;

/// <summary>The map around the player, one pixel per block, shown while the map item is in hand. North (+z) is up.</summary>
public sealed class MiniMap : Component
{
    /// <summary>In blocks.</summary>
    public const int Side = 128;

    /// <summary>The rows are refreshed in turn, this many per frame, to pick up changed blocks.</summary>
    const int RowsPerFrame = 2;

    /// <summary>Seconds between two texture and marker updates while the player stays in one column; a step updates them at once.</summary>
    const float UpdateCoolDown = 0.5f;
    const float Border = 10;

    static readonly Color FriendlyColor = new(0, 0.5f, 0);
    static readonly Color NeutralColor = new(0, 0, 0.5f);
    static readonly Color EnemyColor = new(0.5f, 0, 0);

    readonly List<Image> markers = [];

    RawImage mapImage = null!;
    RectTransform arrow = null!;
    /// <summary>
    /// Created in the first frame that has a world, then kept, along with that world, as long as
    /// this map exists.
    /// </summary>
    MapColors? colors;
    Pixel[] pixels = new Pixel[Side * Side];
    /// <summary>
    /// Swapped with pixels in MoveTo, so that shifting never overwrites a pixel that is still to be
    /// copied.
    /// </summary>
    Pixel[] previousPixels = new Pixel[Side * Side];
    bool isDrawn;
    int nextRow;
    float nextUpdateTime;

    /// <summary>The column at the map's lower left corner.</summary>
    Vector2Int origin;

    public Texture2D MapTexture { get; } = new(Side, Side) { UsesPointFilter = true, Wrap = TextureWrap.Clamp };

    /// <summary>Builds the map, hidden.</summary>
    public static MiniMap Build(Transform parent, float top, float imageSize)
    {
        var frame = Ui.SlicedImage(parent, "mapFrame", nameof(MiniMap)).Rect.Pin(Vector2.One, new(-HudStyle.Margin, -top), new(imageSize + 2 * Border));
        frame.Mirrors = false;
        frame.SceneObject.SetActive(false);
        var map = frame.SceneObject.Add<MiniMap>();
        map.mapImage = Ui.Rect(frame, "Terrain").Fill(Border).SceneObject.Add<RawImage>();
        (map.mapImage.Texture, map.mapImage.RaycastTarget) = (map.MapTexture, false);
        map.arrow = Ui.Icon(frame, Theme.Current.Sprite("mapArrow"), 30).Rect;
        ((RectTransform)PositionView.BuildForMap(frame).Transform).Pin(new(0.5f, 0), new(0, Border + 2), new(imageSize, 40));
        return map;
    }

    /// <summary>
    /// Being tamed outweighs the behaviour, so a tamed enemy is shown as friendly.
    /// </summary>
    public static Color GetMarkerColor(CreatureData.BehaviourType behaviour, bool isTamed) =>
        isTamed || behaviour == CreatureData.BehaviourType.Friendly ? FriendlyColor : behaviour == CreatureData.BehaviourType.Enemy ? EnemyColor : NeutralColor;

    /// <summary>
    /// Rows aren't refreshed while the map is hidden, so the next frame must draw it whole.
    /// </summary>
    protected override void OnEnable() => isDrawn = false;

    protected override void OnFrame()
    {
        if (PlayerEntity.Instance is not { } player || WorldEntity.Instance is not { } world || !WorldEntity.IsGameReady)
            return;
        var position = player.Transform.Position;
        arrow.LocalEuler = new(0, 0, -player.Transform.Euler.Y);
        // Half a side is 64 blocks: at x = 100.4 the corner is 36, the map covers columns 36 to
        // 163, and the player stands at pixel 64.
        var corner = new Vector2Int((int)MathF.Round(position.X - Side / 2), (int)MathF.Round(position.Z - Side / 2));
        colors ??= new MapColors(world);
        // Skipped before the first full drawing, which covers all rows anyway. Two rows per frame
        // take 64 frames for the whole map. The rows are drawn at the old origin, and MoveTo then
        // shifts them with the rest.
        for (var i = 0; isDrawn && i < RowsPerFrame; i++)
            DrawRow(nextRow = (nextRow + 1) % Side, 0, Side);
        if (!isDrawn || corner != origin)
            MoveTo(corner);
        else if (Time.UnscaledNow < nextUpdateTime)
            return;
        nextUpdateTime = Time.UnscaledNow + UpdateCoolDown;
        MapTexture.SetPixels(pixels);
        DrawMarkers();
    }

    /// <summary>
    /// The map creates this texture itself and so has to release it.
    /// </summary>
    protected override void OnDestroy() => Destroy(MapTexture);

    /// <summary>Keeps the pixels that stay on the map and draws the others.</summary>
    void MoveTo(Vector2Int corner)
    {
        var (shiftX, shiftY) = (corner.X - origin.X, corner.Y - origin.Y);
        // The range of new columns whose pixels already exist. A step towards +x gives shiftX 1
        // and the range 0 to 127, end excluded, copied from one column further right; only column
        // 127 is drawn. A step towards -x gives 1 to 128, and column 0 is drawn.
        var (keptStart, keptEnd) = (Math.Max(-shiftX, 0), Math.Min(Side - shiftX, Side));
        (pixels, previousPixels, origin) = (previousPixels, pixels, corner);
        for (var row = 0; row < Side; row++)
        {
            // Nothing can be kept on the first drawing, after a jump of 128 columns or more, or in
            // a row that was off the old map. The cast turns negative rows into huge numbers, so
            // one comparison covers both ends.
            if (!isDrawn || keptStart >= keptEnd || (uint)(row + shiftY) >= Side)
            {
                DrawRow(row, 0, Side);
                continue;
            }
            Array.Copy(previousPixels, keptStart + shiftX + (row + shiftY) * Side, pixels, keptStart + row * Side, keptEnd - keptStart);
            DrawRow(row, 0, keptStart);
            DrawRow(row, keptEnd, Side);
        }
        isDrawn = true;
    }

    /// <summary>
    /// The end column is excluded, so equal bounds draw nothing. Reads origin, which must already
    /// be the new corner.
    /// </summary>
    void DrawRow(int row, int startColumn, int endColumn)
    {
        for (var column = startColumn; column < endColumn; column++)
            pixels[column + row * Side] = colors!.GetMiniMapColor(origin.X + column, origin.Y + row);
    }

    void DrawMarkers()
    {
        var count = 0;
        for (var i = 0; i < CharacterSystem.AllActiveCharacters.Count; i++)
        {
            var character = CharacterSystem.AllActiveCharacters[i];
            // The two enums have the same values.
            DrawMarker(ref count, character.Position, GetMarkerColor((CreatureData.BehaviourType)character.data.behaviourType, isTamed: false));
        }
        for (var i = 0; i < CreatureSystem.AllActiveCreatures.Count; i++)
        {
            var creature = CreatureSystem.AllActiveCreatures[i];
            DrawMarker(ref count, creature.Position, GetMarkerColor(creature.CreatureData.behaviourType, creature.creatureStats.isTamed));
        }
        // Markers left over from an earlier update are hidden and kept for reuse: if five were
        // shown and three are needed now, the last two are hidden.
        for (; count < markers.Count; count++)
            markers[count].Hide();
    }

    void DrawMarker(ref int count, Vector3 position, Color color)
    {
        // The marker's place as a fraction of the map, with origin.Y holding a z coordinate: 32
        // blocks east of the corner gives 0.25.
        var anchor = new Vector2(position.X - origin.X, position.Z - origin.Y) / Side;
        // Clamping changes only a place outside the map, so a difference means that no marker is
        // needed and count stays as it is.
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
