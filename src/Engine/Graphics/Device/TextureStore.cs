/*
 * Supplies MaterialValues.Apply with up-to-date GPU copies of its textures. Bind goes through
 * Find, which makes the copy on first use, uploads what changed and applies the filter settings,
 * in that order, before the copy's name is bound. Make, Upload and SetSampling work on WorkUnit,
 * so they can run between the bindings of a material's own textures without replacing them. The
 * bound and activeUnit records spare repeated GL calls and hold only while texture bindings go
 * through this object.
 */
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Uploads textures to the GPU on first use and after changes, and tracks texture unit bindings.</summary>
sealed unsafe class TextureStore(GL gl)
{
    /// <summary>
    /// Bind indexes bound by unit, so units 0 to 15 are valid.
    /// </summary>
    const int UnitCount = 16;

    /// <summary>Uploads happen while a material is being bound, so they use a unit that no material samples.</summary>
    const int WorkUnit = ShadowMap.Unit - 1;

    readonly uint[] bound = new uint[UnitCount];
    readonly Texture2D white = MakeWhite();
    readonly TextureArray whiteLayers = MakeWhiteLayers();
    /// <summary>
    /// No unit has index -1, so the first Bind selects its unit explicitly.
    /// </summary>
    int activeUnit = -1;

    public GL Gl => gl;

    /// <summary>Binds a texture to a unit. Falls back to white if it is missing or of the wrong type.</summary>
    public void Bind(int unit, Texture? texture, bool isArray)
    {
        var wanted = texture.OrNull();
        // With isArray set, a Texture2D yields false != true and becomes whiteLayers; without it,
        // a TextureArray becomes white.
        if (wanted is null || wanted is TextureArray != isArray)
            wanted = isArray ? whiteLayers : white;
        var copy = Find(wanted);
        if (bound[unit] != copy.Name)
            Bind(unit, copy.Target, copy.Name);
    }

    /// <summary>Binds a raw GL handle, such as one of the device's own render targets.</summary>
    public void Bind(int unit, TextureTarget target, uint name)
    {
        // Unlike the overload above, this binds even if the name is already there, which leaves
        // the unit active for the texture calls that follow in the upload methods.
        if (activeUnit != unit)
            gl.ActiveTexture(TextureUnit.Texture0 + unit);
        activeUnit = unit;
        gl.BindTexture(target, name);
        bound[unit] = name;
    }

    /// <summary>Returns the texture's GPU copy, uploading it first if it is missing or out of date.</summary>
    public GpuTexture Find(Texture texture)
    {
        // Prepared may hold a copy from another store, whose binding records are separate, so this
        // store makes its own.
        if (texture.Prepared is not { } copy || copy.Store != this)
            texture.Prepared = copy = Make(texture);
        if (texture is Texture2D picture && copy.Version != picture.Version)
            Upload(picture, copy);
        else if (texture is TextureArray { HasChanges: true } array)
            Upload(array, copy);
        // Filter and wrap settings have a version of their own, so changing them sends no pixels
        // again.
        if (copy.SamplingVersion != texture.SamplingVersion)
            SetSampling(texture, copy);
        return copy;
    }

    /// <summary>Clears cached bindings of a deleted texture, because GL may reuse its handle.</summary>
    public void Forget(uint name)
    {
        // An entry of 0 makes the next Bind call GL again, even for a new texture with the same
        // name.
        for (var unit = 0; unit < UnitCount; unit++)
            if (bound[unit] == name)
                bound[unit] = 0;
    }

    GpuTexture Make(Texture texture)
    {
        var copy = new GpuTexture(this, texture is TextureArray ? TextureTarget.Texture2DArray : TextureTarget.Texture2D, gl.GenTexture());
        Bind(WorkUnit, copy.Target, copy.Name);
        if (texture is TextureArray array)
        {
            for (var level = 0; level < Levels(array); level++)
                gl.TexImage3D(copy.Target, level, InternalFormat.Rgba8, (uint)Math.Max(array.Width >> level, 1), (uint)Math.Max(array.Height >> level, 1),
                    (uint)array.LayerCount, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
            // Passing null above leaves the pixels undefined, so all layers are queued, whatever
            // was sent to an earlier copy.
            array.MarkAllChanged();
        }
        else if (texture is RenderTexture)
            MakeTarget(texture, copy);
        return copy;
    }

    /// <summary>
    /// Gives a render texture its color image, a depth buffer of the same size and a framebuffer
    /// joining them. The image has one level and no initial pixels, and its size is the texture's
    /// at the time of the call.
    /// </summary>
    void MakeTarget(Texture texture, GpuTexture copy)
    {
        gl.TexImage2D(copy.Target, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        copy.DepthBuffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, copy.DepthBuffer);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)texture.Width, (uint)texture.Height);
        // This can run mid-pass, when a material first samples the target, so the framebuffer binding is restored afterwards.
        var inUse = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        copy.FrameBuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, copy.FrameBuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, copy.Target, copy.Name, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, copy.DepthBuffer);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, inUse);
    }

    void Upload(Texture2D texture, GpuTexture copy)
    {
        Bind(WorkUnit, copy.Target, copy.Name);
        // Must be read before Version is set. A first upload has to take the full path below,
        // since TexSubImage2D cannot allocate.
        var isKnown = copy.Version > 0;
        copy.Version = texture.Version;
        var (first, count) = texture.TakeChangedRows();
        // Row 3 of a 256-wide texture begins at pixel 768. Mipmapped textures do not come here, as
        // their smaller levels must be rebuilt.
        if (isKnown && !texture.HasMipmaps)
        {
            // Upload only the dirty rows: minimaps and glyph atlases are large and change a little at a time.
            fixed (Pixel* data = texture.Pixels[(first * texture.Width)..])
                gl.TexSubImage2D(copy.Target, 0, 0, first, (uint)texture.Width, (uint)count, PixelFormat.Rgba, PixelType.UnsignedByte, data);
            return;
        }
        // Decided once from the full-size pixels, so that all levels are reduced in the same way.
        var cutOut = texture.HasMipmaps && Mipmaps.IsCutOut(texture.Pixels);
        var pixels = texture.Pixels;
        var (width, height) = (texture.Width, texture.Height);
        // TexImage2D allocates and fills each level in one call. A 4x2 texture goes through 4x2,
        // 2x1 and 1x1: a side that reaches 1 stays there.
        for (var level = 0; level < Levels(texture); level++)
        {
            if (level > 0)
            {
                pixels = Mipmaps.Halve(pixels, width, height, cutOut);
                (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
            }
            fixed (Pixel* data = pixels)
                gl.TexImage2D(copy.Target, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        }
    }

    void Upload(TextureArray array, GpuTexture copy)
    {
        Bind(WorkUnit, copy.Target, copy.Name);
        // Each changed layer is written at its own index with a depth of 1, which leaves the other
        // layers untouched.
        while (array.TakeChanged(out var layer))
        {
            var pixels = array.GetLayer(layer);
            var (width, height) = (array.Width, array.Height);
            var cutOut = Mipmaps.IsCutOut(pixels);
            for (var level = 0; level < Levels(array); level++)
            {
                if (level > 0)
                {
                    pixels = Mipmaps.Halve(pixels, width, height, cutOut);
                    (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
                }
                fixed (Pixel* data = pixels)
                    gl.TexSubImage3D(copy.Target, level, 0, 0, layer, (uint)width, (uint)height, 1, PixelFormat.Rgba, PixelType.UnsignedByte, data);
            }
        }
    }

    void SetSampling(Texture texture, GpuTexture copy)
    {
        Bind(WorkUnit, copy.Target, copy.Name);
        copy.SamplingVersion = texture.SamplingVersion;
        // Point filtering with mipmaps takes one texel from each of the two closest levels and
        // blends them, so edges stay hard while level changes are gradual.
        var (magnify, minify) = (texture.IsPoint, texture.HasMipmaps) switch
        {
            (true, true) => (TextureMagFilter.Nearest, TextureMinFilter.NearestMipmapLinear),
            (true, false) => (TextureMagFilter.Nearest, TextureMinFilter.Nearest),
            (false, true) => (TextureMagFilter.Linear, TextureMinFilter.LinearMipmapLinear),
            _ => (TextureMagFilter.Linear, TextureMinFilter.Linear),
        };
        var wrap = texture.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge;
        gl.TexParameter(copy.Target, TextureParameterName.TextureMagFilter, (int)magnify);
        gl.TexParameter(copy.Target, TextureParameterName.TextureMinFilter, (int)minify);
        gl.TexParameter(copy.Target, TextureParameterName.TextureWrapS, (int)wrap);
        gl.TexParameter(copy.Target, TextureParameterName.TextureWrapT, (int)wrap);
        // Levels count from 0, so a single level gives a limit of 0. Under a mipmap filter, GL
        // treats a texture that lacks levels within its limit as incomplete.
        gl.TexParameter(copy.Target, TextureParameterName.TextureMaxLevel, Levels(texture) - 1);
    }

    static int Levels(Texture texture) => texture.HasMipmaps ? Mipmaps.CountLevels(texture.Width, texture.Height) : 1;

    /// <summary>
    /// White samples as 1, so a shader that multiplies by the texture keeps its other factors
    /// unchanged.
    /// </summary>
    static Texture2D MakeWhite()
    {
        var texture = new Texture2D(1, 1);
        texture.Fill(Color.White);
        return texture;
    }

    static TextureArray MakeWhiteLayers()
    {
        var texture = new TextureArray(1, 1, 1, hasMipmaps: false);
        texture.SetLayer(0, [Color.White]);
        return texture;
    }
}
