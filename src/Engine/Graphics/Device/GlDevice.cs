using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>The OpenGL 3.3 backend. Uses multi-draw indirect when the driver supports 4.3.</summary>
sealed unsafe class GlDevice : IGraphicsDevice
{
    readonly GL gl;
    readonly uint cameraBuffer;
    readonly uint emptyVertexArray;
    readonly DrawList draws;
    readonly GeometryStore geometry;
    readonly ProgramStore programs;
    readonly TextureStore textures;
    readonly ShadowMap shadows;
    readonly PostProcessor effects;
    readonly InterfaceDrawer canvases;
    readonly Shader canvasShader = Shader.Find("Ui");
    readonly Material sky = new(Shader.Find("Sky"));
    GlProgram? program;
    ShaderState state;
    bool isStateKnown;
    float shadowStrength;

    public GlDevice(Func<string, nint> getProcAddress)
    {
        gl = GL.GetApi(getProcAddress);
        var version = gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion);
        GlErrors.Watch(gl, version);
        cameraBuffer = gl.GenBuffer();
        emptyVertexArray = gl.GenVertexArray();
        draws = new DrawList(gl, hasIndirectDraws: version >= 43);
        geometry = new GeometryStore(gl, draws.ObjectBuffer);
        programs = new ProgramStore(gl);
        textures = new TextureStore(gl);
        shadows = new ShadowMap(gl, textures);
        effects = new PostProcessor(gl, programs, textures);
        canvases = new InterfaceDrawer(gl, textures);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    public void BeginFrame() => GpuObject.DeleteUnused(gl);

    public void DrawShadows(in View sun, DrawQueue queue)
    {
        draws.Fill(queue, geometry, programs);
        shadows.Begin(sun);
        SetCamera(sun, 1, 1);
        Clear(sun);
        foreach (ref readonly var run in draws.Runs)
        {
            if (run.IsTransparent)
                break;
            Use(run.Material);
            draws.Draw(run);
        }
        gl.BindVertexArray(0);
        shadows.End();
        shadowStrength = ShadowView.Strength;
    }

    public void Draw(in View view, DrawQueue queue)
    {
        draws.Fill(queue, geometry, programs);
        var (width, height) = SizeOf(view.Target);
        if (PostProcessor.IsWanted(view))
            effects.Begin(view, width, height);
        Aim(view.Target);
        SetCamera(view, width, height);
        Clear(view);
        var isSkyDone = view.Background != CameraBackground.Sky;
        foreach (ref readonly var run in draws.Runs)
        {
            // The sky is drawn after opaque geometry, so the depth test skips covered pixels.
            if (!isSkyDone && run.IsTransparent)
            {
                DrawSky();
                isSkyDone = true;
            }
            Use(run.Material);
            draws.Draw(run);
        }
        if (!isSkyDone)
            DrawSky();
        gl.BindVertexArray(0);
        shadowStrength = 0;
    }

    public void Finish(in View view)
    {
        if (!effects.IsOpen)
            return;
        Apply(new ShaderState(CullMode.Off, BlendMode.Off, WritesDepth: false, TestsDepth: false));
        effects.Finish(view.Target is null ? 0 : textures.Find(view.Target).FrameBuffer);
        program = null;
    }

    public void Clear()
    {
        Aim(null);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    public void Draw(InterfacePicture canvasMesh, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth)
    {
        Aim(target);
        var wanted = programs.Find(canvasShader);
        if (program != wanted)
            wanted.Use();
        program = wanted;
        Apply(canvasShader.Source.State with { TestsDepth = testsDepth });
        canvases.Draw(wanted, canvasMesh, toClip);
        gl.BindVertexArray(0);
    }

    public Texture2D Read(RenderTexture texture)
    {
        var result = new Texture2D(texture.Width, texture.Height) { Name = texture.Name };
        var pixels = new Pixel[texture.Width * texture.Height];
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, textures.Find(texture).FrameBuffer);
        fixed (Pixel* data = pixels)
            gl.ReadPixels(0, 0, (uint)texture.Width, (uint)texture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        result.SetPixels(pixels);
        return result;
    }

    public void Dispose()
    {
        GpuObject.DeleteUnused(gl);
        draws.Delete();
        geometry.Delete();
        programs.Delete();
        canvases.Delete();
        shadows.Delete();
        effects.Delete();
        gl.DeleteBuffer(cameraBuffer);
        gl.DeleteVertexArray(emptyVertexArray);
        gl.Dispose();
    }

    static (int Width, int Height) SizeOf(RenderTexture? target) =>
        target is null ? (Screen.Width, Screen.Height) : (target.Width, target.Height);

    /// <summary>Binds the target (null for the screen), or the scene buffer while post-processing is active.</summary>
    void Aim(RenderTexture? target)
    {
        var (width, height) = SizeOf(target);
        var frameBuffer = effects.IsOpen ? effects.SceneBuffer : target is null ? 0 : textures.Find(target).FrameBuffer;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frameBuffer);
        gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    void SetCamera(in View view, int width, int height)
    {
        var block = CameraBlock.From(view, width, height, shadows.FromWorld, shadowStrength);
        gl.BindBuffer(BufferTargetARB.UniformBuffer, cameraBuffer);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(CameraBlock), &block, BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, cameraBuffer);
    }

    void Clear(in View view)
    {
        if (view.Background == CameraBackground.Nothing)
            return;
        Apply(ShaderState.Default);
        var mask = ClearBufferMask.DepthBufferBit;
        if (view.Background == CameraBackground.Color)
        {
            var color = view.BackgroundColor;
            gl.ClearColor(color.R, color.G, color.B, color.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        gl.Clear(mask);
    }

    void DrawSky()
    {
        Use(MaterialValues.Prepare(sky, programs));
        gl.BindVertexArray(emptyVertexArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    void Use(MaterialValues material)
    {
        if (program != material.Program)
        {
            program = material.Program;
            program.Use();
        }
        material.Apply(gl, textures);
        Apply(material.State);
    }

    void Apply(ShaderState wanted)
    {
        if (isStateKnown && state == wanted)
            return;
        if (!isStateKnown || state.Cull != wanted.Cull)
        {
            Switch(EnableCap.CullFace, wanted.Cull != CullMode.Off);
            gl.CullFace(wanted.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        }
        if (!isStateKnown || state.Blend != wanted.Blend)
        {
            Switch(EnableCap.Blend, wanted.Blend != BlendMode.Off);
            SetBlend(wanted.Blend);
        }
        if (!isStateKnown || state.TestsDepth != wanted.TestsDepth)
            Switch(EnableCap.DepthTest, wanted.TestsDepth);
        if (!isStateKnown || state.WritesDepth != wanted.WritesDepth)
            gl.DepthMask(wanted.WritesDepth);
        (state, isStateKnown) = (wanted, true);
    }

    void SetBlend(BlendMode mode)
    {
        // Alpha is blended separately so that an opaque target stays opaque, which screenshots need.
        var (source, target) = mode switch
        {
            BlendMode.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            BlendMode.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero),
            _ => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
        };
        gl.BlendFuncSeparate(source, target, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    void Switch(EnableCap capability, bool on)
    {
        if (on)
            gl.Enable(capability);
        else
            gl.Disable(capability);
    }
}
