namespace Tamberlyn.World;

public sealed partial class Chunk
{
    /// <summary>A rectangle of merged flat-lit faces. Corners are in blocks from the chunk's first cell; faceId is the side it faces.</summary>
    public record struct Quad(Vector3 v0, Vector3 v1, Vector3 v2, Vector3 v3, int faceId, ushort blockId, byte rotation)
    {
        /// <summary>In whole blocks. Rounded, because the sides of water are a little shorter than their cells.</summary>
        public readonly int SizeX => (int)(Vector3.Distance(v0, v3) + 0.5f);
        public readonly int SizeY => (int)(Vector3.Distance(v0, v1) + 0.5f);

        public readonly LitQuad WithLight(float sunLight, float blockLight) => new(v0, v1, v2, v3, faceId, blockId, rotation, sunLight, blockLight);
    }

    /// <summary>A <see cref="Quad"/> with its own sunlight and block light, each from 0 to 1.</summary>
    public record struct LitQuad(Vector3 v0, Vector3 v1, Vector3 v2, Vector3 v3, int faceId, ushort blockId, byte rotation, float sunLight, float blockLight)
    {
        public readonly Quad WithoutLight() => new(v0, v1, v2, v3, faceId, blockId, rotation);
    }
}
