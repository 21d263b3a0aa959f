/*
 * Keeps a GPU copy of each texture it is asked for and brings that copy up to date at the moment
 * of use. Bind picks the texture or a white fallback, calls GetOrUpload, and binds the handle only
 * if the unit does not hold it yet. GetOrUpload creates the copy if needed, then uploads changed
 * pixels, then sets filtering, each step behind its own check. This work goes through UploadUnit.
 * The bound and activeUnit records match GL only while other code also binds textures through
 * Bind.
 */
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Uploads textures to the GPU on first use and after changes, and tracks texture unit bindings.</summary>
sealed unsafe class TextureCache(GL gl)
{
    const int UnitCount = 16;

    /// <summary>Uploads happen while a material is being bound, so they use a unit that no material samples.</summary>
    const int UploadUnit = ShadowMap.TextureUnit - 1;

    /// <summary>
    /// Handle last bound to each unit, with 0 for none. Bind compares against it to skip GL calls.
    /// </summary>
    readonly uint[] bound = new uint[UnitCount];
    readonly Texture2D white = CreateWhite();
    readonly TextureArray whiteArray = CreateWhiteArray();

    /// <summary>Not for software renderers, which count as having no memory of their own: theirs is slow, and can take forever on steep surfaces.</summary>
    readonly bool hasAnisotropy = SystemInfo.HasGpu && gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic");

    int activeUnit = -1;

    public GL Gl => gl;

    /// <summary>Binds a texture to a unit. Falls back to white if it is missing or of the wrong type.</summary>
    public void Bind(int unit, Texture? texture, bool isArray)
    {
        var resolved = texture.OrNull();
        // The type test is compared with isArray: a plain texture for an array sampler gives false
        // != true and is replaced, as a sampler cannot read the other target.
        if (resolved is null || resolved is TextureArray != isArray)
            resolved = isArray ? whiteArray : white;
        // Runs even if the handle is already bound, because the pixels may have changed. It can
        // also switch the active unit to UploadUnit, so the binding has to come after it.
        var gpuTexture = GetOrUpload(resolved);
        if (bound[unit] != gpuTexture.Handle)
            Bind(unit, gpuTexture.Target, gpuTexture.Handle);
    }

    /// <summary>Binds a raw GL handle, such as one of the device's own render targets.</summary>
    public void Bind(int unit, TextureTarget target, uint handle)
    {
        // BindTexture acts on the active unit, so that is selected first. There is no shortcut for
        // an equal handle here: the upload methods rely on this call to make their unit active.
        if (activeUnit != unit)
            gl.ActiveTexture(TextureUnit.Texture0 + unit);
        activeUnit = unit;
        gl.BindTexture(target, handle);
        bound[unit] = handle;
    }

    /// <summary>Returns the texture's GPU copy, uploading it first if it is missing or out of date.</summary>
    public GpuTexture GetOrUpload(Texture texture)
    {
        if (texture.GpuData is not { } gpuTexture || gpuTexture.Cache != this)
            texture.GpuData = gpuTexture = Create(texture);
        if (texture is Texture2D texture2D && gpuTexture.Version != texture2D.Version)
            Upload(texture2D, gpuTexture);
        else if (texture is TextureArray { HasChanges: true } array)
            Upload(array, gpuTexture);
        // A change of quality level reaches each texture here, the next time it is used.
        if (gpuTexture.SamplingVersion != texture.SamplingVersion || gpuTexture.Quality != Quality.Level)
            SetSampling(texture, gpuTexture);
        return gpuTexture;
    }

    /// <summary>Clears cached bindings of a deleted texture, because GL may reuse its handle.</summary>
    public void InvalidateBindings(uint handle)
    {
        // Goes through all units, since one texture may sit in several. A stale entry would make
        // Bind skip a new texture that got the same handle.
        for (var unit = 0; unit < UnitCount; unit++)
            if (bound[unit] == handle)
                bound[unit] = 0;
    }

    GpuTexture Create(Texture texture)
    {
        var gpuTexture = new GpuTexture(this, texture is TextureArray ? TextureTarget.Texture2DArray : TextureTarget.Texture2D, gl.GenTexture());
        Bind(UploadUnit, gpuTexture.Target, gpuTexture.Handle);
        if (texture is TextureArray array)
        {
            // Upload writes layers with TexSubImage3D, which needs existing storage, so each level
            // is allocated now. Sizes halve down to 1: 8x2 is followed by 4x1, 2x1 and 1x1.
            for (var level = 0; level < MipCount(array); level++)
                gl.TexImage3D(gpuTexture.Target, level, InternalFormat.Rgba8, (uint)Math.Max(array.Width >> level, 1), (uint)Math.Max(array.Height >> level, 1),
                    (uint)array.LayerCount, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
            // The new storage has no defined content, so layers already sent to an earlier copy
            // must be sent again.
            array.MarkAllChanged();
        }
        else if (texture is RenderTexture)
            CreateFrameBuffer(texture, gpuTexture);
        return gpuTexture;
    }

    void CreateFrameBuffer(Texture texture, GpuTexture gpuTexture)
    {
        gl.TexImage2D(gpuTexture.Target, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gpuTexture.DepthBuffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, gpuTexture.DepthBuffer);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)texture.Width, (uint)texture.Height);
        // This can run mid-pass, when a material first samples the target, so the framebuffer binding is restored afterwards.
        var previousFrameBuffer = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        gpuTexture.FrameBuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, gpuTexture.FrameBuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, gpuTexture.Target, gpuTexture.Handle, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, gpuTexture.DepthBuffer);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, previousFrameBuffer);
    }

    void Upload(Texture2D texture, GpuTexture gpuTexture)
    {
        Bind(UploadUnit, gpuTexture.Target, gpuTexture.Handle);
        // Read before Version is overwritten below; above 0 means that an earlier upload has
        // allocated the image.
        var isAllocated = gpuTexture.Version > 0;
        gpuTexture.Version = texture.Version;
        var (first, count) = texture.TakeDirtyRows();
        // A sparse texture's first upload allocates the image without pixels and then sends only
        // WrittenRows through the branch below. One with mipmaps falls through to the full upload
        // instead.
        if (!isAllocated && texture.IsSparse)
        {
            gl.TexImage2D(gpuTexture.Target, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
            (isAllocated, (first, count)) = (true, texture.WrittenRows);
        }
        // With width 512 and first 10, the data starts at pixel 5120 and count rows are sent.
        if (isAllocated && !texture.HasMipmaps)
        {
            // Upload only the dirty rows: minimaps and glyph atlases are large and change a little at a time.
            fixed (Pixel* data = texture.Pixels[(first * texture.Width)..])
                gl.TexSubImage2D(gpuTexture.Target, 0, 0, first, (uint)texture.Width, (uint)count, PixelFormat.Rgba, PixelType.UnsignedByte, data);
            return;
        }
        var cutOut = texture.HasMipmaps && Mipmaps.IsCutOut(texture.Pixels);
        var pixels = texture.Pixels;
        var (width, height) = (texture.Width, texture.Height);
        for (var level = 0; level < MipCount(texture); level++)
        {
            if (level > 0)
            {
                // Needs the size of the level it reads, so width and height are halved only
                // afterwards.
                pixels = Mipmaps.Downsample(pixels, width, height, cutOut);
                (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
            }
            fixed (Pixel* data = pixels)
                gl.TexImage2D(gpuTexture.Target, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        }
    }

    void Upload(TextureArray array, GpuTexture gpuTexture)
    {
        Bind(UploadUnit, gpuTexture.Target, gpuTexture.Handle);
        // Only changed layers are sent, each with its whole mip chain, since the smaller levels
        // derive from it.
        while (array.TryDequeueDirtyLayer(out var layer))
        {
            var pixels = array.GetLayer(layer);
            var (width, height) = (array.Width, array.Height);
            var cutOut = Mipmaps.IsCutOut(pixels);
            for (var level = 0; level < MipCount(array); level++)
            {
                if (level > 0)
                {
                    pixels = Mipmaps.Downsample(pixels, width, height, cutOut);
                    (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
                }
                fixed (Pixel* data = pixels)
                    gl.TexSubImage3D(gpuTexture.Target, level, 0, 0, layer, (uint)width, (uint)height, 1, PixelFormat.Rgba, PixelType.UnsignedByte, data);
            }
        }
    }

    void SetSampling(Texture texture, GpuTexture gpuTexture)
    {
        Bind(UploadUnit, gpuTexture.Target, gpuTexture.Handle);
        (gpuTexture.SamplingVersion, gpuTexture.Quality) = (texture.SamplingVersion, Quality.Level);
        // In this switch, quality matters only for point filtering with mipmaps: level 0 takes the
        // nearest texel of the nearest mip level, 1 blends two mip levels, and other values also
        // blend texels within each.
        var (magnify, minify) = (texture.UsesPointFilter, texture.HasMipmaps) switch
        {
            (true, true) => (TextureMagFilter.Nearest, Quality.Level switch
            {
                0 => TextureMinFilter.NearestMipmapNearest,
                1 => TextureMinFilter.NearestMipmapLinear,
                _ => TextureMinFilter.LinearMipmapLinear,
            }),
            (true, false) => (TextureMagFilter.Nearest, TextureMinFilter.Nearest),
            (false, true) => (TextureMagFilter.Linear, TextureMinFilter.LinearMipmapLinear),
            _ => (TextureMagFilter.Linear, TextureMinFilter.Linear),
        };
        var wrap = texture.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge;
        gl.TexParameter(gpuTexture.Target, TextureParameterName.TextureMagFilter, (int)magnify);
        gl.TexParameter(gpuTexture.Target, TextureParameterName.TextureMinFilter, (int)minify);
        gl.TexParameter(gpuTexture.Target, TextureParameterName.TextureWrapS, (int)wrap);
        gl.TexParameter(gpuTexture.Target, TextureParameterName.TextureWrapT, (int)wrap);
        // Stops GL from expecting levels that were not uploaded; without mipmaps the limit is 0.
        gl.TexParameter(gpuTexture.Target, TextureParameterName.TextureMaxLevel, MipCount(texture) - 1);
        if (hasAnisotropy && texture.HasMipmaps)
            gl.TexParameter(gpuTexture.Target, TextureParameterName.TextureMaxAnisotropy, (float)Quality.Anisotropy);
    }

    /// <summary>
    /// Shared by allocation, upload and the sampling limit, which must agree on the count.
    /// </summary>
    static int MipCount(Texture texture) => texture.HasMipmaps ? Mipmaps.CountLevels(texture.Width, texture.Height) : 1;

    static Texture2D CreateWhite()
    {
        var texture = new Texture2D(1, 1);
        texture.Fill(Color.White);
        return texture;
    }

    static TextureArray CreateWhiteArray()
    {
        var texture = new TextureArray(1, 1, 1, hasMipmaps: false);
        texture.SetLayer(0, [Color.White]);
        return texture;
    }
}
