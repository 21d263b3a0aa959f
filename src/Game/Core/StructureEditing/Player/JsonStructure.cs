using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tamberlyn.Game;

/// <summary>A player's structure as it is stored. The cells are ordered and encoded as in <see cref="StructureData"/>.</summary>
public sealed class JsonStructure
{
    public const int MaxSize = 128;

    public int id;
    public string name = "";
    public ushort[] data = [];
    [JsonConverter(typeof(ByteListConverter))]
    public byte[] rotation = [];
    public int sizeX, sizeY, sizeZ;
    public int pivotX, pivotY, pivotZ;
    public int gridSizeX, gridSizeY, gridSizeZ;

    public JsonStructure() { }

    public JsonStructure(StructureData structure)
    {
        (data, rotation) = (structure.dataV2, structure.rotation);
        (sizeX, sizeY, sizeZ) = structure.SizeXYZ;
        (pivotX, pivotY, pivotZ) = structure.PivotXYZ;
        (gridSizeX, gridSizeY, gridSizeZ) = structure.gridSize;
    }

    /// <summary>Whether the sizes are in range and match the arrays. <see cref="rotation"/> may be short.</summary>
    public bool IsValid() => this is { id: >= 0, name: not null, data: not null, rotation: not null, sizeX: >= 0 and <= MaxSize, sizeY: >= 0 and <= MaxSize, sizeZ: >= 0 and <= MaxSize }
        && data.Length == sizeX * sizeY * sizeZ && rotation.Length <= data.Length
        && (data.Length > 0 || this is { sizeX: 0, sizeY: 0, sizeZ: 0 });

    /// <summary>Writes bytes as an array of numbers instead of base64.</summary>
    sealed class ByteListConverter : JsonConverter<byte[]>
    {
        public override byte[] Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => [.. JsonSerializer.Deserialize<List<byte>>(ref reader, options)!];

        public override void Write(Utf8JsonWriter writer, byte[] value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, value.ToList(), options);
    }
}
