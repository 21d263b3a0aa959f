namespace Tamberlyn.World;

public sealed partial class Chunk
{
    /// <summary>A rectangle of identical faces merged by the greedy mesher.</summary>
    public struct CoolQuad
    {
        /// <summary>The corners, in blocks from the chunk's first cell.</summary>
        public Vector3 v0, v1, v2, v3;

        /// <summary>In cells; half a cell for the sides of half blocks.</summary>
        public float sizeX, sizeY;

        /// <summary>The block side it faces.</summary>
        public int faceId;
        public ushort blockId;

        /// <summary>The low four state bits of its cells.</summary>
        public byte rotation;

        /// <summary>Sunlight brightness at each corner.</summary>
        public float sun1, sun2, sun3, sun4;

        /// <summary>Block light brightness at each corner.</summary>
        public float block1, block2, block3, block4;
    }
}
